/*
 * Runs the benchmarks named on the command line and prints their comparisons. The exit code is 0
 * if all are within their limits and 1 if one is not. An unknown name ends the run with 2, after
 * those named before it have run.
 */
using Quendrix.Bench;

// dotnet run -c Release --project bench -- [name …]; without a name, all of them.
var all = new Dictionary<string, Func<IEnumerable<Comparison>>>
{
    ["drawing"] = DrawingBench.Run,
    ["json"] = JsonBench.Run,
    ["text"] = TextBench.Run,
    ["lessons"] = LessonBench.Run,
    ["painting"] = PaintingBench.Run,
};

var failed = false;
foreach (var name in args.Length > 0 ? args : [.. all.Keys])
{
    if (!all.TryGetValue(name, out var bench))
    {
        Console.Error.WriteLine($"There is no benchmark \"{name}\". There are: {string.Join(", ", all.Keys)}");
        return 2;
    }
    foreach (var comparison in bench())
    {
        Console.WriteLine(comparison);
        failed |= !comparison.IsWithin;
    }
}
return failed ? 1 : 0;
