/*
 * Reads a verse's id and reference, then its text and voice-over in one translation.
 */
namespace Quendrix;

/// <summary>A verse of a lesson in the child's translation, with its voice-over.</summary>
public sealed class BibleVerse
{
    public int id;
    public string text = "", reference = "", audioPath = "";

    public void UpdateFromJson(Json o, string bibleTranslation)
    {
        id = o["id"].AsInt();
        reference = o["reference"]["text"].AsPrepared();
        var version = o["versions"][bibleTranslation];
        // Without this translation, id and reference are already set, while text and audioPath
        // keep their former values.
        if (!version.IsGiven())
        {
            Dbg.Log($"BibleVerse: versionObj = null  for version {bibleTranslation}");
            return;
        }
        // A version is either an object with a "text" or the text itself.
        text = (version["text"].Exists ? version["text"] : version).AsPrepared();
        audioPath = version["audio"]["voiceover"][CommonUtils.GetAudioFormatExtension()].AsText();
    }
}
