using System.Net.Http;
using System.Net.Http.Headers;
using System.Text;

namespace Quendrix.Engine;

/// <summary>
/// What a POST sends: named fields in their order. With a file among them they travel as parts, else URL-encoded.
/// </summary>
public sealed class WebForm
{
    readonly List<Field> fields = [];

    public WebForm Add(string name, string text)
    {
        fields.Add(new(name, Encoding.UTF8.GetBytes(text), text));
        return this;
    }

    public WebForm AddFile(string name, byte[] content, string fileName, string type = "application/octet-stream")
    {
        fields.Add(new(name, content, null, fileName, type));
        return this;
    }

    internal HttpContent ToContent() => fields.Exists(f => f.Text == null)
        ? ToParts()
        : new FormUrlEncodedContent(fields.Select(f => KeyValuePair.Create(f.Name, f.Text!)));

    // By hand: the framework's own leaves out the quotes around names, which some servers insist on.
    ByteArrayContent ToParts()
    {
        var boundary = "part-" + Guid.NewGuid().ToString("N");
        var body = new MemoryStream();
        foreach (var field in fields)
        {
            Write($"--{boundary}\r\nContent-Disposition: form-data; name=\"{Quotable(field.Name)}\"");
            if (field.Text == null) Write($"; filename=\"{Quotable(field.FileName)}\"");
            Write($"\r\nContent-Type: {Quotable(field.Type)}\r\n\r\n");
            body.Write(field.Content);
            Write("\r\n");
        }
        Write($"--{boundary}--\r\n");

        var content = new ByteArrayContent(body.GetBuffer(), 0, (int)body.Length);
        content.Headers.ContentType = new MediaTypeHeaderValue("multipart/form-data") { Parameters = { new("boundary", boundary) } };
        return content;

        void Write(string text) => body.Write(Encoding.UTF8.GetBytes(text));
    }

    // Browsers do the same with what would end the quotes or the line.
    static string Quotable(string text) => text.Replace("\"", "%22").Replace("\r", "%0D").Replace("\n", "%0A");

    sealed record Field(string Name, byte[] Content, string? Text, string FileName = "", string Type = "text/plain; charset=utf-8");
}
