namespace Quendrix;

public enum ShareFileType { Picture, Text, Media }

/// <summary>What is to be passed on. Parts that it doesn't have are empty.</summary>
/// <param name="File">An absolute path.</param>
/// <param name="Title">Names the copy of the file.</param>
public sealed record ShareRequest(ShareFileType Type, string Text = "", string Subject = "", string File = "", string ToEmail = "",
    string Title = "");
