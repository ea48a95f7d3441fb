namespace Quendrix;

/// <summary>The figures that a child can be. A name is also the key of its app text, and names its picture.</summary>
public static class Avatars
{
    const string Folder = "Avatars/";

    public static List<string> avatarList { get; private set; } = [];

    /// <summary>Names without a picture are dropped, so that places in the list and on the wheel agree.</summary>
    public static void InitAvartarsList() => avatarList =
        [.. (Assets.Text(Folder + "avatars") ?? "").Replace("\r", "").Split('\n').Where(name => Assets.Exists(Folder + name, AssetKind.Picture))];

    /// <summary>0 for an unknown name.</summary>
    public static int GetAvatarIdx(string name) => Math.Max(0, avatarList.IndexOf(name));

    /// <summary>The one that the child chose, or else the first.</summary>
    public static string Stored => avatarList.ElementAtOrDefault(GetAvatarIdx(Settings.Avatar)) ?? "";

    /// <summary>200 × 256 units, with the feet at the lower edge.</summary>
    public static Picture? PictureOf(string name) => name == "" ? null : Assets.Picture(Folder + name);
}
