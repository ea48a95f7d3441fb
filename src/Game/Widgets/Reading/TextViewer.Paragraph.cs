namespace Quendrix;

public partial class TextViewer
{
    public enum ParagraphType { Text, Image, Skel }

    /// <summary>Something between the headings: plain text, a picture or a figure.</summary>
    /// <param name="hasRaisedNumbers">Only those belong to verses then.</param>
    public sealed class Paragraph(int id, ParagraphType type, SceneObject obj, bool hasRaisedNumbers = false)
    {
        List<ParagraphWord>? foundWords;
        readonly List<ParagraphVerse> foundVerses = [];

        public int id { get; } = id;
        public ParagraphType type { get; } = type;
        public SceneObject obj { get; } = obj;
        public IQenText? label { get; } = type == ParagraphType.Text ? obj.Get<IQenText>() : null;
        public List<Mark> markSelections { get; } = [];

        /// <summary>The text as it is shown.</summary>
        public string text => label?.text ?? "";

        /// <summary>The text in the form that is searched.</summary>
        internal string plainText => field ??= Plain(text);

        internal bool HasWords => foundWords is not null;

        /// <summary>The paragraph's words, found on first use.</summary>
        public List<ParagraphWord> words
        {
            get
            {
                if (foundWords is null) FindWords();
                return foundWords!;
            }
        }

        public List<ParagraphVerse> verses => words.Count > 0 ? foundVerses : [];

        /// <summary>Spaces of all kinds part words, and a number behind a space begins a verse.</summary>
        void FindWords()
        {
            foundWords = [];
            var text = this.text;
            int start = -1, verse = 0;
            for (int i = 0; i <= text.Length; i++)
            {
                if (i < text.Length && !IsGap(text, i))
                {
                    if (start >= 0) continue;
                    start = i;
                    if (i == 0 || text[i - 1] is not (' ' or '\n') || !IsVerseNumber(text[i])) continue;
                    EndVerse(ref verse);
                }
                else if (start >= 0)
                {
                    foundWords.Add(new(start, i - 1, BoxesOf(start, i - 1)));
                    start = -1;
                }
            }
            EndVerse(ref verse);
        }

        void EndVerse(ref int first)
        {
            if (foundWords!.Count > first) foundVerses.Add(new(first, foundWords.Count - 1));
            first = foundWords.Count;
        }

        /// <summary>A word that goes on behind a hyphen at the line's end stays one word.</summary>
        static bool IsGap(string text, int i) =>
            char.IsWhiteSpace(text[i]) && !(text[i] == '\n' && i > 0 && text[i - 1] == TextUtils.hyphenSoft);

        bool IsVerseNumber(char c) => TextUtils.IsSuperscriptDigit(c) || !hasRaisedNumbers && char.IsAsciiDigit(c);

        /// <summary>One for each line that the word stands on.</summary>
        List<Box> BoxesOf(int first, int last)
        {
            var boxes = new List<Box>(1);
            while (true)
            {
                var box = label!.GetPhraseBounds(first, last);
                boxes.Add(box);
                if (IsBeside(last)) return boxes;
                do first++;
                while (IsBeside(first));

                bool IsBeside(int character) => label.GetPhraseBounds(character, character).Center.Y == box.Center.Y;
            }
        }
    }

    /// <summary>Places are characters of the shown text, both counted; boxes are in the space of the whole text.</summary>
    public sealed class ParagraphWord(int startIdx, int endIdx, List<Box> boundsList)
    {
        public int startIdx { get; } = startIdx;
        public int endIdx { get; } = endIdx;
        public List<Box> boundsList { get; } = boundsList;
        public bool selected { get; set; }

        /// <summary>True for a selection that is still being dragged.</summary>
        public bool tmpSel { get; set; }
    }

    /// <summary>From word to word.</summary>
    public readonly record struct ParagraphVerse(int startIdx, int endIdx);

    /// <summary>A coloured stripe under some words of a line.</summary>
    public readonly record struct Mark(int startIdx, int endIdx, Sprite markSprite);
}
