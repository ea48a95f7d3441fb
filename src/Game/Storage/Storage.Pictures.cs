using System.Globalization;

namespace Quendrix;

/// <summary>Pictures: those of lessons are files, and paths that end with ".asset" name built-in ones.</summary>
public static partial class Storage
{
    // Servers that fail tend to send something short.
    const int ShortestPicture = 53;

    static (string Path, long Frame, System.Threading.Tasks.Task<Texture> Texture)? readAhead;

    /// <param name="redownload">Fetches the picture even when it is on the device.</param>
    /// <param name="diskOnly">Gives nothing when the picture isn't on the device.</param>
    /// <param name="diskAsync">Reads the file on another thread; the callback comes later.</param>
    public static void GetTexture(string path, TextureCallback callback, bool redownload = false, bool diskOnly = false, ulong ts = 0,
        bool diskAsync = false, int priority = 0)
    {
        if (IsTexturePath(path) && !redownload) callback(GetTextureFromPath(path));
        else if (!redownload && IsOnDevice(path))
        {
            if (diskAsync && !Features.HasFlag("disableGetTextureAsync")) ReadTextureFromFileAsync(path, callback);
            else callback(Reported(TakeReadAhead(path) ?? Decode(ReadBytes(path), path), path));
        }
        else if (diskOnly || path == "") callback(null);
        else GetTextureFromWeb(path, ts, priority, callback);
    }

    /// <summary>Starts decoding a picture that <see cref="GetTexture"/> will be asked for later in this frame.</summary>
    public static void ReadTextureAhead(string path)
    {
        if (IsOnDevice(path) && ReadBytes(path) is { } bytes)
            readAhead = (path, Clock.Frame, System.Threading.Tasks.Task.Run(() => Decode(bytes, path)));
    }

    static Texture? TakeReadAhead(string path)
    {
        if (readAhead is not { } ahead || ahead.Path != path && ahead.Frame == Clock.Frame) return null;
        readAhead = null;
        return ahead.Frame == Clock.Frame ? ahead.Texture.Result : null;
    }

    public static void GetTextureFromDisk(string path, TextureCallback callback) => GetTexture(path, callback, diskOnly: true);
    public static void GetTextureFromDiskAsync(string path, TextureCallback callback) => GetTexture(path, callback, diskOnly: true, diskAsync: true);

    /// <summary>One call with all pictures in their order; a transparent one stands for what can't be had.</summary>
    public static void GetTextures(string[] paths, TexturesCallback callback)
    {
        var pictures = new Picture?[paths.Length];
        int missing = paths.Length;
        if (missing == 0) callback(pictures);
        // All processors read at once: one after the other, the pictures of a task would hold up the game.
        var stored = paths.AsParallel().AsOrdered().Select(path => IsOnDevice(path) ? Decode(ReadBytes(path), path) : null).ToArray();
        for (int i = 0; i < paths.Length; i++)
        {
            int place = i;
            if (stored[i] is { } read) Take(Reported(read, paths[i]));
            else GetTexture(paths[i], Take);

            void Take(Picture? picture)
            {
                pictures[place] = picture ?? new Texture(1, 1);
                if (--missing == 0) callback(pictures);
            }
        }
    }

    /// <summary>
    /// A picture whose address ends in a time stamp. The stored one is shown at once; when its stamp is another one, a second
    /// call follows with the new picture.
    /// </summary>
    public static void GetStampedTexture(string url, TextureCallback callback)
    {
        string path = GetPathFromUrl(GetPathWoTs(url)), stamp = url[GetPathWoTs(url).Length..], key = "stamp of " + path;
        bool isHere = IsTexturePath(path) || IsOnDevice(path);
        if (isHere) GetTexture(path, callback, diskAsync: true);
        if (isHere && (stamp == "" || stamp == Installation.Preferences.GetText(key))) return;
        ulong.TryParse(stamp.Split('=')[^1], CultureInfo.InvariantCulture, out ulong ts);
        GetTextureFromWeb(path, ts, 0, picture =>
        {
            if (picture is not { Size.X: > 1 }) return;
            Installation.Preferences.SetText(key, stamp);
            callback(picture);
        });
    }

    static bool IsOnDevice(string path) => !IsTexturePath(path) && !Settings.LoadAllFromWeb && FileExists(path);

    public static Picture? GetTextureFromPath(string path) => Assets.Picture(GetResourceFromPath(path));
    public static bool IsTextureAvailable(string path) => Assets.Exists(GetResourceFromPath(path), AssetKind.Picture);

    /// <summary>A transparent one when it is no picture.</summary>
    public static Texture GetTextureFromByte(byte[]? bytes, string path) => Reported(Decode(bytes, path), path);

    static Texture Decode(byte[]? bytes, string path) =>
        bytes == null || bytes.Length < ShortestPicture ? new(1, 1) : Texture.Decode(bytes, GetFileName(path));

    static Texture Reported(Texture texture, string path)
    {
        IsTextureNotValid(texture, "Failed get texture", path, true);
        return texture;
    }

    /// <summary>Reports a picture that could not be read.</summary>
    public static bool IsTextureNotValid(Texture? texture, string messageIfNotValid, string path, bool isShowOnScreen)
    {
        if (texture is { HasFailed: false }) return false;
        Dbg.LogDevWarning($"The data is not a valid image: {path}", messageIfNotValid, path, isShowOnScreen);
        return true;
    }

    /// <summary>Makes a picture smaller and takes the warmth out of it, so that a wound is no longer red. Works on any thread.</summary>
    public static FileResult ToneDown(string path)
    {
        const int height = 512;
        if (ReadBytes(path) is not { } bytes || Texture.Decode(bytes, GetFileName(path), keepPixels: true) is not { HasFailed: false } picture)
            return new(FileProblem.Missing, $"There is no picture \"{path}\"");
        int width = Math.Max(1, picture.Width * height / picture.Height);
        var gentle = new Texture(width, height);
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
            {
                var color = picture.Sample((x + 0.5f) / width, (y + 0.5f) / height);
                gentle.SetPixel(x, y, new(0.45f * color.R, 0.75f * color.G, color.B, color.A));
            }
        return WriteFetched(path, gentle.ToPng());
    }

    // A broken file is deleted, so that it is fetched again next time.
    static void ReadTextureFromFileAsync(string path, TextureCallback callback) =>
        WebRequest.GetPicture(GetUrlPathFromPath(path)!).WhenDone(request =>
        {
            var texture = request.Picture;
            if (request.Error != null) Dbg.LogWarning($"Can't read the picture \"{path}\": {request.Error}");
            else if (IsTextureNotValid(texture, "Failed get texture", path, false) && IsServed(path)) DeleteFile(path);
            callback(texture ?? new(1, 1));
        });
}
