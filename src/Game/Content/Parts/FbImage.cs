using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>A word with its picture, to be put into a gap or to be spelled.</summary>
public sealed class FbImage : TaskPart
{
    public int id;
    public string word = "", key = "", imagePath = "", voiceOverPath = "";
    public string[] wordForms = [];

    public FbImage() { }

    public FbImage(Task t, Json o) : base(t)
    {
        id = o["id"].AsInt();
        key = o["key"].AsText().Trim().ToUpperInvariant();
        word = Unbroken(o["word"].AsPrepared());
        wordForms = [.. o["word_forms"].AsPrepared().Split(',').Select(Unbroken).Where(form => form != "")];
        imagePath = t.PicturePath(o["image"]["raster"]);
        voiceOverPath = o["vo_" + CommonUtils.GetAudioFormatExtension()].AsText();

        if (!o["word"].IsGiven() && key == "")
            Dbg.LogDevWarning($"Task: {t.type}   image word fild = null !!!", "word = null", t.type, true);
        if (!o["image"].IsGiven() && word == "") Dbg.LogWarning(" field image = null");
    }

    static string Unbroken(string word) =>
        word.Trim().Replace(' ', TextUtils.spaceNoBreake).Replace(TextUtils.hyphenSoft.ToString(), "");
}
