namespace Quendrix.Testing;

/// <summary>A posted form, with the values of its route. The answer is one JSON object.</summary>
public sealed class FormCall(IFormCollection form, RouteValueDictionary route)
{
    public static Json Success => new() { ["success"] = true };

    public static Json Error(int code, string message) => new() { ["error_code"] = code, ["error_message"] = message };

    public static void Map(IEndpointRouteBuilder routes, string pattern, Func<FormCall, Json> answer) => routes.MapPost(pattern, async context =>
    {
        var request = context.Request;
        var call = new FormCall(request.HasFormContentType ? await request.ReadFormAsync() : FormCollection.Empty, request.RouteValues);
        context.Response.ContentType = "application/json";
        await context.Response.WriteAsync(answer(call).ToString());
    });

    /// <summary>A value of the route or else of the form; null when there is none.</summary>
    public string? this[string name] => route[name] as string ?? form[name].FirstOrDefault();

    public IEnumerable<(string Field, string Name, byte[] Content)> Files => form.Files.Select(file =>
    {
        var content = new MemoryStream();
        file.CopyTo(content);
        return (file.Name, file.FileName, content.ToArray());
    });

    /// <summary>All text fields but the session key.</summary>
    public Json Fields()
    {
        var fields = new Json();
        foreach (var (name, text) in form)
            if (name != "session_key") fields[name] = text.ToString();
        return fields;
    }
}
