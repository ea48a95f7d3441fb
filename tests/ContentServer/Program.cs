using System.Threading;

namespace Quendrix.Testing;

static class Program
{
    const string Usage = """
        Serves a folder of packed lessons to the game on this machine.
          dotnet run --project tests/ContentServer -- FOLDER [PORT] [TROUBLE=PATTERN ...] [Repeat=LESSONxTIMES]
        TROUBLE is one of: NotFound, GatewayTimeout, Silence, Stall, CutOff, WrongDate, Damage, Slow.
        Repeat=1x40 offers lesson 1 under 40 numbers more.
        For example: dotnet run --project tests/ContentServer -- out/content 8080 "Slow=*.zip"
        """;

    static int Main(string[] arguments)
    {
        if (arguments.Length == 0 || !Directory.Exists(arguments[0])) return Explain();
        var port = 8080;
        var troubles = new List<(string Pattern, Trouble Trouble)>();
        (int Lesson, int Times)? repeat = null;
        foreach (var argument in arguments[1..])
        {
            var parts = argument.Split('=', 2);
            if (parts.Length == 2 && Enum.TryParse<Trouble>(parts[0], ignoreCase: true, out var trouble)) troubles.Add((parts[1], trouble));
            else if (parts is ["Repeat", var copies] && copies.Split('x') is [var lesson, var times]) repeat = (int.Parse(lesson), int.Parse(times));
            else if (!int.TryParse(argument, out port)) return Explain();
        }

        using var server = new ContentServer(arguments[0], port);
        foreach (var (pattern, trouble) in troubles) server.Fail(pattern, trouble);
        if (repeat is { } wanted) server.Repeat(wanted.Lesson, wanted.Times);
        Console.WriteLine($"Serving {Path.GetFullPath(arguments[0])} as {server.Host}. Ctrl+C ends it.");
        Thread.Sleep(Timeout.Infinite);
        return 0;
    }

    static int Explain()
    {
        Console.Error.WriteLine(Usage);
        return 1;
    }
}
