using System.Globalization;

namespace Quendrix.Models;

/// <summary>Uploads files and test reports. They need a session, and start none.</summary>
public sealed partial class Account
{
    const string attachmentSendUrl = "/api/result/attachment/save";

    /// <param name="isImage">A PNG picture; otherwise plain text.</param>
    /// <param name="url">The usual path when empty.</param>
    public void SendAttachment(byte[] bytes, string fileName, bool isImage, string? url = null, Action<bool>? callback = null)
    {
        var form = SessionForm().Add("uid", Guid.NewGuid().ToString()).AddFile("attachment", bytes, fileName, isImage ? "image/png" : "text/plain");
        Upload("attachment", string.IsNullOrEmpty(url) ? attachmentSendUrl : url, form, _ => true, callback);
    }

    public void SendTextFile(string filePath)
    {
        if (Storage.ReadBytes(filePath) is { } bytes) SendAttachment(bytes, filePath, isImage: false);
    }

    /// <param name="data">Holds "test_start_time" and "test_no". Byte arrays are sent as PNG files.</param>
    public void SendAutoTestReport(IReadOnlyDictionary<string, object> data, string screenShotFileName, Action<bool>? callback)
    {
        var form = new WebForm();
        foreach (var (field, value) in data)
            if (value is byte[] picture && screenShotFileName != "") form.AddFile(field, picture, screenShotFileName, "image/png");
            else if (value is not null) form.Add(field, TextOf(value));
        string test = $"{TextOf(data["test_start_time"])}_{TextOf(data["test_no"])}";
        string path = $"/api/sessions/{Uri.EscapeDataString(SessionKey ?? "")}/autotest/{Uri.EscapeDataString(test)}";
        Upload("AutoTestReport", path, form, json => json["success"].AsBool(), isSent =>
        {
            if (isSent) Dbg.Log("Autotest report sent successfully! testNum = " + data["test_no"]);
            callback?.Invoke(isSent);
        });

        static string TextOf(object value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
    }

    void Upload(string what, string path, WebForm form, Func<Json, bool> isAccepted, Action<bool>? callback)
    {
        if (!HasSession) Fail($"Cannot send {what} because session key is NULL.");
        else Call(path, form, what, isAccepted, _ => callback?.Invoke(true), (_, message) => Fail($"Got error while sending {what}: “{message}”."));

        void Fail(string warning)
        {
            Dbg.LogWarning(warning);
            callback?.Invoke(false);
        }
    }
}
