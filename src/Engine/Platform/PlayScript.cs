using System.Globalization;

namespace Quendrix.Engine;

/// <summary>
/// Plays the game from a text file, one command a line. Blank lines and lines that begin with "//" are passed over.
/// The first command that fails ends the run with a message.
/// </summary>
public sealed class PlayScript : IDisposable
{
    /// <summary>Runs a command with its words; each step that it yields is a frame.</summary>
    public delegate IEnumerable<int> Command(string[] words);

    static readonly Dictionary<string, Command> commands = new(PlayCommands.All);

    readonly string file;
    readonly string[] lines;
    readonly IEnumerator<int> steps;

    public bool IsOver { get; private set; }

    /// <summary>Why it ended early; empty when all went well.</summary>
    public string Failure { get; private set; } = "";

    PlayScript(string file, string[] lines)
    {
        this.file = file;
        this.lines = lines;
        steps = Steps().GetEnumerator();
    }

    /// <summary>The game adds what only it knows, such as links.</summary>
    public static void Add(string name, Command command) => commands[name] = command;

    public static PlayScript Load(string file)
    {
        try { return new(file, File.ReadAllLines(file)); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new HostException($"The script \"{file}\" can't be read: {e.Message}");
        }
    }

    public static PlayScript Parse(string text, string name = "script") => new(name, text.Split('\n'));

    /// <summary>Once before each frame.</summary>
    public void Advance()
    {
        FrameTimes.EndFrame();
        if (IsOver) return;
        try
        {
            IsOver = !steps.MoveNext();
        }
        catch (PlayException e)
        {
            IsOver = true;
            Failure = e.Message;
            Console.Error.WriteLine(e.Message);
        }
    }

    /// <summary>Lets a running command clean up.</summary>
    public void Dispose() => steps.Dispose();

    IEnumerable<int> Steps()
    {
        for (var i = 0; i < lines.Length; i++)
        {
            var words = Split(lines[i]);
            if (words.Length == 0) continue;
            if (words[0] == "quit") yield break;
            if (!commands.TryGetValue(words[0], out var command)) throw Problem(i, "there is no such command");
            using var frames = Try(i, () => command(words[1..]).GetEnumerator());
            while (Try(i, frames.MoveNext)) yield return 0;
        }
    }

    /// <summary>What goes wrong is told with its line.</summary>
    T Try<T>(int line, Func<T> work)
    {
        try { return work(); }
        catch (Exception e) when (e is PlayException || FileResult.IsExpected(e)) { throw Problem(line, e.Message); }
        catch (Exception e) when (e is IndexOutOfRangeException or FormatException or ArgumentException)
        {
            throw Problem(line, "the command lacks a value or has a wrong one");
        }
    }

    PlayException Problem(int line, string what) => new($"{file}:{line + 1}: {lines[line].Trim()}: {what}");

    /// <summary>Words between blanks; what stands in quotes is one word.</summary>
    internal static string[] Split(string line)
    {
        line = line.Trim();
        if (line.StartsWith("//", StringComparison.Ordinal)) return [];
        var words = new List<string>();
        for (var i = 0; i < line.Length;)
        {
            if (line[i] == ' ')
            {
                i++;
                continue;
            }
            var isQuoted = line[i] == '"';
            var start = isQuoted ? i + 1 : i;
            var end = line.IndexOf(isQuoted ? '"' : ' ', start);
            if (end < 0) end = line.Length;
            words.Add(line[start..end]);
            i = end + 1;
        }
        return [.. words];
    }

    internal static float Number(string word) => float.Parse(word, NumberStyles.Float, CultureInfo.InvariantCulture);
}
