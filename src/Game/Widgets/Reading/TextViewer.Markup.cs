namespace Quendrix;

public partial class TextViewer
{
    const int MostSigns = 5, LongestCentered = 150;

    /// <summary>What a line asks for with the signs at its ends, and the words that are left.</summary>
    readonly record struct Markup(string Text, TextAlignment Alignment, char Heading, int Level, Color Color)
    {
        public bool IsHeading => Heading != default;

        public float FontSize => Heading switch
        {
            '#' => NormalFontSize + 2 * Level,
            '*' => NormalFontSize - Level,
            _ => NormalFontSize,
        };

        /// <summary>"&gt;" centre, "&lt;" left, "&gt;" at the end right; then "#" large and "*" small headings; then "~RRGGBB~".</summary>
        public static Markup Read(string line)
        {
            var alignment = TextAlignment.UpperLeft;
            bool isAligned = true;
            if (line.StartsWith('>'))
            {
                line = line[1..];
                if (line.Count(c => c != ' ') < LongestCentered) alignment = TextAlignment.UpperCenter;
            }
            else if (line.StartsWith('<')) line = line[1..];
            else if (line.EndsWith('>')) (line, alignment) = (line[..^1], TextAlignment.UpperRight);
            else isAligned = false;

            char heading = line.Length > 0 && line[0] is '#' or '*' ? line[0] : default;
            int level = 0;
            if (heading != default)
            {
                while (level < Math.Min(MostSigns, line.Length) && line[level] == heading) level++;
                line = line.Replace(heading.ToString(), "").Trim();
                if (heading == '#' && level >= 3 && !isAligned) alignment = TextAlignment.UpperCenter;
            }
            var color = Color.Clear;
            if (line.StartsWith('~') && line.IndexOf('~', 1) is > 0 and var end)
            {
                color = ColorUtils.HexToColor(line[1..end], "TextViewer");
                line = line[(end + 1)..];
            }
            return new(line, alignment, heading, level, color);
        }
    }
}
