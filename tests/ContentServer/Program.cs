/*
 * Runs the content server from the command line until the process is ended. Main first reads all
 * arguments, keeping those that need a running server as actions, then loads the school file,
 * starts the server and applies the actions in their order. Wrong arguments, a missing folder, an
 * unreadable school file and a taken port each print a message and give exit code 1.
 */
using System.Threading;
using Microsoft.AspNetCore.Connections;

namespace Quendrix.Testing;

static class Program
{
    const string Usage = """
        Serves a folder of packed lessons, accounts and classes to the game on this machine.
          dotnet run --project tests/ContentServer -- FOLDER [PORT] [OPTION=VALUE ...] [TROUBLE=PATTERN ...]
        School=FILE         the classes and chat rooms; tests/ContentServer/school.json when absent
        Database=FILE       where accounts, feedback and results are kept; server.sqlite beside FOLDER when absent
        NewPassword=CODE    makes up another password for a class code
        Repeat=1x40         offers lesson 1 under 40 numbers more
        TROUBLE is one of: NotFound, GatewayTimeout, Silence, Stall, CutOff, WrongDate, Damage, Slow, Endless.
        For example: dotnet run --project tests/ContentServer -- out/content 8080 "Slow=*.zip"
        """;

    static int Main(string[] arguments)
    {
        if (arguments.Length == 0) return Explain();
        if (!Directory.Exists(arguments[0]))
        {
            Console.Error.WriteLine($"The folder {arguments[0]} is missing. \"dotnet build src/Game\" packs the lessons into out/content.");
            return 1;
        }
        var port = 8080;
        // Beside the folder, since everything inside it can be downloaded.
        string folder = Path.GetFullPath(arguments[0]), database = Path.GetFullPath(Path.Combine(folder, "..", "server.sqlite"));
        string school = Path.Combine(AppContext.BaseDirectory, "school.json");
        // Held back until the server exists. Their order matters for troubles: Fail puts each new
        // one in front, so of two patterns that fit the same path the later argument wins.
        var changes = new List<Action<ContentServer>>();
        // Splits at the first "=" only, so a pattern or file name may contain more of them.
        foreach (var argument in arguments[1..])
            switch (argument.Split('=', 2))
            {
                case ["School", var file]: school = file; break;
                case ["Database", var file]: database = file; break;
                case ["NewPassword", var code]: changes.Add(server => PrintNewPassword(server, code)); break;
                // "1x40" offers lesson 1 as 2001 to 2040. A value without exactly one "x" fits no
                // case and ends in the usage text.
                case ["Repeat", var copies] when copies.Split('x') is [var lesson, var times]:
                    changes.Add(server => server.Repeat(int.Parse(lesson), int.Parse(times)));
                    break;
                case [var name, var pattern] when Enum.TryParse<Trouble>(name, ignoreCase: true, out var trouble):
                    changes.Add(server => server.Fail(pattern, trouble));
                    break;
                // A failed parse sets port to 0, which has no effect because the default case then
                // leaves Main.
                case [var number] when int.TryParse(number, out port): break;
                default: return Explain();
            }
        if (!File.Exists(school) || !Json.TryParse(File.ReadAllText(school), out var classes))
        {
            Console.Error.WriteLine($"{school} is missing or is no JSON.");
            return 1;
        }

        // The constructor starts listening, so a taken port shows up here, as an IOException
        // around Kestrel's AddressInUseException. Other exceptions are not caught.
        try
        {
            using var running = new ContentServer(folder, port, database, classes) { RecordsRequests = false };
            foreach (var change in changes) change(running);
            // Comes after the changes, so codes that got a password through an argument were
            // handled before this list is read.
            foreach (string code in running.Classes.CodesWithoutPassword) PrintNewPassword(running, code);
            Console.WriteLine($"Serving {folder} as {running.Host}, with {database}. Ctrl+C ends it.");
            // Requests are answered on other threads; this one only keeps the process alive. The
            // server leaves Ctrl+C to the runtime, whose default ends the process.
            Thread.Sleep(Timeout.Infinite);
            return 0;
        }
        catch (IOException e) when (e.InnerException is AddressInUseException)
        {
            Console.Error.WriteLine($"Another program uses port {port}. Put another number after the folder, and into the game's settings file too.");
            return 1;
        }
    }

    static void PrintNewPassword(ContentServer server, string code) =>
        Console.WriteLine($"The class code {code} has the password {server.Classes.NewPassword(code)}. Note it: it is not shown again.");

    static int Explain()
    {
        Console.Error.WriteLine(Usage);
        return 1;
    }
}
