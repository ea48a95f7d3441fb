namespace Quendrix;

public static class CommonUtils
{
    /// <summary>Names the sounds in lessons and on the server.</summary>
    public static string GetAudioFormatExtension() => "mp3";
}
