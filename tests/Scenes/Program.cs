namespace Quendrix.Scenes;

static class Program
{
    static int Main(string[] arguments)
    {
        var options = HostOptions.Parse(arguments, out var problem);
        if (options is { Rest: [var name] } && DemoScene.All.TryGetValue(name, out var scene))
            return Host.Run(options with { Title = name }, scene.Build);

        if (options is { Rest: [var world, var level] } && DemoScene.All.GetValueOrDefault(world) is MiniWorldScene miniWorld)
            return miniWorld.Choose(level) ? Host.Run(options with { Title = level }, miniWorld.Build) : 1;

        if (problem.Length > 0) Console.Error.WriteLine(problem);
        Console.WriteLine("dotnet run --project tests/Scenes -- NAME [options]\n");
        Console.WriteLine("  " + string.Join("\n  ", DemoScene.All.Keys));
        Console.WriteLine("\n" + HostOptions.Help);
        return options is { Rest: [] } ? 0 : 1;
    }
}
