using System.Text;

namespace Quendrix.Models.Tasks;

/// <summary>Words of a verse are marked: "God [so loved] the world. {He gave}". A reference in "&lt;…&gt;" may close the verse.</summary>
public sealed class TaskMarkWords : TaskWithResult
{
    public enum View { Default, Colorize }

    public delegate void SpanFound(string word, int charFirstIdx, int segmentIdx, int maxLength);

    public View view;
    /// <summary>The verse, and its reference in italics.</summary>
    public string verse = "", verseNum = "";
    public string mode = "no_count";
    public bool strikeOut, highlightColorPresent, isDrawMenu = true;

    /// <summary>For each span to mark the sentence that it lies in.</summary>
    readonly List<int> segmentList = [];

    public override string ThumbnailAlias => "tn_mark";
    protected override bool WantsCheckMark => true;
    protected override float PraiseDelay => 3;

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        var data = o["data"];
        if (!data.IsGiven()) return;
        string text = TextUtils.PreprocessText(data["text"].AsText().Replace("\\r\\n", "\n"));
        verse = CutReference(RemoveStrayBlanks(text.Replace("  ", " ").Trim().Replace(" \n", "\n")));
        CreateMarkWordsObj(verse, true, verse.Length);
        AnswerStarsCount = segmentList.Count;

        strikeOut = data["strike_out"].AsBool();
        highlightColorPresent = data["highlight_options"].Exists;
        if (!strikeOut && !data["mode"].IsNull) mode = data["mode"].AsText();
        if (data["view"].Exists) viewStr = data["view"].AsText() is not "" and var name ? name : "default";
        view = viewStr == "colorize" ? View.Colorize : View.Default;
        isDrawMenu = data["draw_menu"].AsBool(true);
    }

    string RemoveStrayBlanks(string text)
    {
        foreach (var (stray, bracket, place) in new[] { ("[ ", "[", "after"), (" ]", "]", "before"), ("{ ", "{", "after"), (" }", "}", "before") })
        {
            if (!text.Contains(stray)) continue;
            Dbg.LogDevWarning($"taskId={taskId} found unnecessary space {place} the bracket ''{bracket}'' ", "unnecessary space", "MarkWords verse");
            while (text.Contains(stray)) text = text.Replace(stray, bracket);
        }
        return text;
    }

    string CutReference(string text)
    {
        int start = text.IndexOf('<'), end = text.IndexOf('>');
        if (start > 0 && end > start && !text.Contains("<i>"))
            text = $"{text[..start]}<i>{text[(start + 1)..end]}</i>{text[(end + 1)..]}";
        int reference = text.LastIndexOf("<i>", StringComparison.Ordinal);
        if (reference < 0) return text;
        verseNum = text[reference..];
        return text[..reference];
    }

    /// <summary>
    /// Finds the spans of a verse, each with its opening bracket. When the model reads its verse it notes their
    /// sentences; a screen gets them told for the verse as it shows it.
    /// </summary>
    public void CreateMarkWordsObj(string verseStr, bool isSigmentMode, int maxLength, SpanFound? callback = null)
    {
        var span = new StringBuilder();
        bool isOpen = false;
        int first = 0, segment = 0, found = 0;
        for (int i = 0; i < verseStr.Length; i++)
        {
            char c = verseStr[i];
            bool closes = c is ']' or '}';
            if (c is '[' or '{') isOpen = true;
            if (isOpen && !closes)
            {
                if (span.Length == 0) first = i;
                span.Append(c);
            }
            if (span.Length > 0 && (closes || i == verseStr.Length - 1)) Report();
            if (closes) isOpen = false;
            if (c == '\n' || c == '.' && !isOpen) segment++;
        }

        void Report()
        {
            if (isSigmentMode) segmentList.Add(segment);
            else callback?.Invoke(span.ToString(), first, found < segmentList.Count ? segmentList[found] : 0, maxLength);
            found++;
            span.Clear();
        }
    }
}
