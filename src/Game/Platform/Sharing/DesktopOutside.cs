using static System.Environment;

namespace Quendrix;

/// <summary>
/// A desktop has no sheet to share with. Files are copied into the user's folders; texts go to the mail program, and to the
/// clipboard when there is none.
/// </summary>
/// <param name="onlyFolder">Takes all copies in place of the user's folders.</param>
public sealed class DesktopOutside(string? onlyFolder = null) : IOutside
{
    public void Open(string address) => Host.Current?.OpenAddress(address, isOpened =>
    {
        if (!isOpened) Copy(address, "CopiedForBrowser", address);
    });

    public void Share(ShareRequest request, Action<ShareOutcome> done)
    {
        if (request.File == "") Mail(request, done);
        // A "mailto:" address can't carry a file: the user attaches the copy.
        else Save(request, saved =>
        {
            if (saved.IsShared && request.ToEmail != "") Mail(request, done);
            else done(saved);
        });
    }

    public void Save(ShareRequest request, Action<ShareOutcome> done) => PlatformAPIs.Instance.StartSequence(CopyToFolder(request, done));

    /// <summary>Every part is escaped, so that no text can add a recipient or an attachment.</summary>
    public static string MailAddress(ShareRequest request) =>
        $"mailto:{Uri.EscapeDataString(request.ToEmail).Replace("%40", "@")}?subject={Uri.EscapeDataString(request.Subject)}"
        + $"&body={Uri.EscapeDataString(request.Text.ReplaceLineEndings("\r\n"))}";

    static void Mail(ShareRequest request, Action<ShareOutcome> done)
    {
        if (Host.Current is not { } host) done(ShareOutcome.Failed("mail"));
        else host.OpenAddress(MailAddress(request), isOpened =>
        {
            if (!isOpened) Copy(request.Text, request.ToEmail == "" ? "CopiedToClipboard" : "CopiedForMail", request.ToEmail);
            done(isOpened ? new(true, "shared", "mail") : new(true, "copied", "clipboard"));
        });
    }

    static void Copy(string text, string messageKey, string detail)
    {
        Host.Current?.Clipboard = text;
        Tell(messageKey, detail);
    }

    IEnumerator<Wait> CopyToFolder(ShareRequest request, Action<ShareOutcome> done)
    {
        string folder = onlyFolder ?? FolderFor(request.Type), copy = "", problem = "not copied";
        string title = request.Title == "" ? Path.GetFileNameWithoutExtension(request.File) : request.Title;
        bool isNew = true;
        yield return Aside.Do(() =>
        {
            if (FindCopy(folder, title, request.File) is { } known)
            {
                (copy, problem, isNew) = (known, "", false);
                return;
            }
            copy = SavedFileName.FreePath(folder, title, Path.GetExtension(request.File));
            problem = Storage.FileCopy(request.File, copy);
            // A full disk leaves half a file behind.
            if (problem != "" && File.Exists(copy)) File.Delete(copy);
        });
        if (problem == "") Tell(isNew ? "FileSavedToAppFolder" : "FileIsSavedAlready", copy);
        else
        {
            Dbg.LogWarning("Save to disk failed: " + problem);
            Tell("FileNotSaved", folder);
        }
        done(problem == "" ? new(true, "saved", "folder", isNew) : ShareOutcome.Failed("folder"));
    }

    static string? FindCopy(string folder, string title, string file)
    {
        try
        {
            return SavedFileName.FindCopy(folder, title, file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // What can't be compared is saved once more.
            return null;
        }
    }

    static string FolderFor(ShareFileType type)
    {
        string folder = GetFolderPath(type switch
        {
            ShareFileType.Picture => SpecialFolder.MyPictures,
            ShareFileType.Media => SpecialFolder.MyMusic,
            _ => SpecialFolder.MyDocuments,
        });
        return folder == "" ? GetFolderPath(SpecialFolder.UserProfile) : folder;
    }

    /// <summary>A hair space after each separator lets a long path wrap instead of shrinking the text.</summary>
    static void Tell(string key, string detail) =>
        MessageBox.Show($"{Localization.Translate(key)}\n{detail.Replace("/", "/\u200A").Replace("\\", "\\\u200A")}".TrimEnd());
}
