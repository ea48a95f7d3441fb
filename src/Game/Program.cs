namespace Quendrix;

static class Program
{
    static int Main(string[] arguments)
    {
        if (arguments is ["--pack", .. var what]) return Packing.Packer.Run(what);
        if (HostOptions.Parse(arguments, out var problem) is { } options)
        {
            // While the window opens.
            LoadingProgress.ReadAhead();
            return Host.Run(options, Quendrix.Main.Begin);
        }
        Console.Error.WriteLine(problem + "\n\n" + HostOptions.Help);
        return 1;
    }
}
