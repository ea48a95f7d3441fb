namespace Quendrix;

static class Program
{
    static int Main(string[] arguments)
    {
        if (arguments is ["--pack", .. var what]) return Packing.Packer.Run(what);
        if (HostOptions.Parse(arguments, out var problem) is { } options) return Host.Run(options, Begin);
        Console.Error.WriteLine(problem + "\n\n" + HostOptions.Help);
        return 1;
    }

    static void Begin()
    {
        if (SkeletonAsset.Load("figures/dog") is not { } puppy) return;
        var figure = SkeletonFigure.Create(puppy);
        figure.Object.LocalPosition = new(-20, -200);
        figure.Object.LocalScale = new(0.85f, 0.85f, 1);
        figure.Tracks.Set(0, "idle", loop: true);
    }
}
