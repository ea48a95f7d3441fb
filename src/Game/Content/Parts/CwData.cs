using System.Text;
using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>A word of a crossword. Letters in braces, as in "{JE}SUS", stand there from the start.</summary>
public sealed class CwData : TaskPart
{
    /// <summary>The number of the clue; 0 asks the crossword for one.</summary>
    public int id, number;
    public string word = "", description = "";
    public float iCol, iRow;
    /// <summary>The whole word stands there from the start.</summary>
    public bool shown;
    public int[] presetLettersIdxs = [];

    public CwData() { }

    public CwData(Task t, Json o) : base(t)
    {
        id = o["id"].AsInt();
        number = o["number"].AsInt();
        description = o["description"].AsPrepared();
        iCol = o["position"]["col"].AsFloat();
        iRow = o["position"]["row"].AsFloat();
        shown = o["shown"].AsBool();
        ReadWord(o[o["word_v2"].AsText() != "" ? "word_v2" : "word"].AsPrepared());
    }

    void ReadWord(string marked)
    {
        var letters = new StringBuilder();
        var preset = new List<int>();
        bool isPreset = false;
        foreach (char c in marked)
        {
            if (c is '{' or '}') isPreset = c == '{';
            else
            {
                if (isPreset) preset.Add(letters.Length);
                letters.Append(c);
            }
        }
        word = letters.ToString();
        presetLettersIdxs = [.. preset];
    }
}
