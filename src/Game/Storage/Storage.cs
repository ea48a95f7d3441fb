namespace Quendrix;

/// <summary>
/// The files of the game. A storage path such as "/lessons/audios/1/a.mp3" names a file in the data folder, and the same file on
/// the server.
/// </summary>
public static partial class Storage
{
    public delegate void StringCallback(string? str);
    public delegate void StringsCallback(string?[] strs);
    public delegate void BytesCallback(byte[]? bytes);
    public delegate void TextureCallback(Picture? texture);
    public delegate void TexturesCallback(Picture?[] textures);
    public delegate void AudioCallback(StreamingAudioSourceInterop? audioSourceInterop);
    public delegate void VoidCallback();

    public static string directory => Installation.Data.Root;
    public static string tmpDirectory => Path.Join(Path.GetTempPath(), "quendrix");

    // The main edition's paths have an empty part in the middle, which servers expect and no file system knows.
    static string Local(string path) => path.Replace("//", "/");
}
