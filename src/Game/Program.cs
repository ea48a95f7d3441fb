namespace Quendrix;

static class Program
{
    static int Main(string[] arguments)
    {
        if (arguments is ["--pack", .. var what]) return Packing.Packer.Run(what);
        if (arguments is ["--voices", var assets]) return Packing.Packer.ListVoices(assets);
        const string help = HostOptions.Help + "\n  \"#/en-gb/level1/2\"  go to a lesson, when somebody has agreed";
        var options = HostOptions.Parse(arguments, out var problem);
        if (options is { IsHelp: true })
        {
            Console.WriteLine(help);
            return 0;
        }
        if (options?.Rest.FirstOrDefault(text => Quendrix.Main.LinkIn(text) == "") is { } unknown)
            problem = $"\"{unknown}\" is no link into the game";
        if (problem == "")
        {
            // While the window opens.
            LoadingProgress.ReadAhead();
            PlayScript.Add("link", Quendrix.Main.FollowLink);
            PlayScript.Add("autotest", AutoTestRun.Command);
            return Host.Run(options! with { Icon = "Textures/AppIcon_64" }, () => Begin(options.Rest), Quendrix.Main.SendLast);
        }
        Console.Error.WriteLine($"{problem}\n\n{help}");
        return 1;
    }

    static void Begin(IEnumerable<string> links)
    {
        Quendrix.Main.Begin();
        foreach (var link in links) QuendrixController.mainScript.CheckDeepLinkActivated(link);
    }
}
