using System.Text;

namespace Quendrix;

/// <summary>Bytes and texts. A download serves one of these calls.</summary>
public sealed partial class DownloadScript
{
    /// <summary>Answers null when it failed.</summary>
    public void StartDownloadBytes(string url, Storage.BytesCallback callback)
    {
        if (Storage.LeadsNowhere(url)) Answer(() => callback(null));
        else StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.For(Fetch(url));
            var bytes = ReceivedBytes("bytes");
            Answer(() => callback(bytes));
        }
    }

    /// <summary>Stores the text under its path, too. Answers as <see cref="StartDownloadStringAsZip"/>.</summary>
    public void StartDownloadString(string url, Storage.StringCallback callback) => StartText(url, "", false, true, callback);

    /// <summary>
    /// Asks for the zipped text first. Answers with an empty text when the server has none, and with null when it failed.
    /// </summary>
    /// <param name="suffix">The time stamp behind the address.</param>
    public void StartDownloadStringAsZip(string urlJson, string suffix, bool isWrite, Storage.StringCallback callback) =>
        StartText(urlJson, suffix, true, isWrite, callback);

    void StartText(string url, string suffix, bool tryZip, bool isWrite, Storage.StringCallback callback)
    {
        if (Storage.LeadsNowhere(url)) Answer(() => callback(null));
        else StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            string? text = null;
            if (tryZip)
            {
                yield return Wait.For(Fetch($"{url}.zip{suffix}", mostBytes: Zip.LargestText));
                text = Unzipper.UnzipOneFile(ReceivedBytes("strZip"));
            }
            if (text == null)
            {
                yield return Wait.For(Fetch(url + suffix, mostBytes: Zip.LargestText));
                text = ReceivedBytes("str") != null ? request!.Text : request!.Error!.Contains("404") ? "" : null;
            }
            Answer(() => callback(text));
            if (isWrite && !string.IsNullOrEmpty(text)) Storage.WriteServed(Storage.GetPathFromUrl(url), Encoding.UTF8.GetBytes(text));
        }
    }

    /// <summary>Null, and a report, when the request failed.</summary>
    byte[]? ReceivedBytes(string type)
    {
        ReportWebErrorIfNeeded(request!.Url, request.Error, type);
        return request.Error == null ? request.Bytes : null;
    }

    /// <summary>The end of every download: makes room for the next one, and then tells.</summary>
    void Answer(Action tell)
    {
        FinalizeDownload();
        tell();
    }
}
