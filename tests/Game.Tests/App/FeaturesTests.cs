namespace Quendrix.Tests;

public sealed class FeaturesTests : GameTest
{
    [Fact]
    public void The_most_particular_name_counts()
    {
        Apply(
            """{"flags":["hideRate.android","hideShare.ios","hidePaper.gb","a.0"],"numbers":{"n":50,"n.android":90,"n.android.0":91,"text":"5"},"strings":{"s":"all","s.gb":"British"}}""");
        Assert.Equal([true, false, true, true], new[] { "hideRate", "hideShare", "hidePaper", "a" }.Select(Features.HasFlag));
        Assert.Equal((91, 7), (Features.GetInt("n", 70), Features.GetInt("text", 7)));
        Assert.Equal(("British", "own"), (Features.GetString("s", ""), Features.GetString("none", "own")));
    }

    [Fact]
    public void Prices_exist_for_every_level_and_the_universal_one()
    {
        Apply("""{"hints_cost":{"hand":[1,2]},"level_max_age":[7]}""");
        Assert.Equal([1, 2, 2, 2, 2], Features.handHintCost!);
        Assert.Equal([7, 7, 7, 7], Features.levelMaxAge!);
        Apply("""{"hints_cost":{"hand":[]},"level_max_age":[5,6,7,8,9],"out_of_order_lessons":[3]}""");
        Assert.Equal((5, 6), (Features.difficultyLevels, Features.handHintCost!.Length));
        Assert.Equal([3], Features.outOfOrderLessons!);
    }

    [Fact]
    public void Rewards_neither_take_diamonds_nor_overflow()
    {
        Apply("""{"welcomeback_reward":-5,"score_to_share_coloring":1e12,"numbers":{"less":-1,"more":2000000000}}""");
        Assert.Equal((0, 10_000), (Features.welcomeback_reward, Features.scoreToShareColoring));
        Assert.Equal((0, 10_000), (Features.GetReward("less", 3), Features.GetReward("more", 3)));
    }

    [Fact]
    public void Wrong_kinds_leave_the_old_value_and_a_broken_file_gives_the_built_in_one()
    {
        Apply("""{"welcomeback_reward":7.9,"min_gpu_speed_readpixels":150.7,"flags":["x"]}""");
        Apply("""{"welcomeback_reward":"9","flags":{},"numbers":3,"level_max_age":"old"}""");
        Assert.Equal((7, 150f, true), (Features.welcomeback_reward, Features.minGpuSpeedForReadPixels, Features.HasFlag("x")));
        Assert.Empty(Warnings);

        Assert.True(Features.Init("<html>404</html>"));
        Assert.Equal(100, Features.welcomeback_reward);
        Assert.True(Features.HasFlag("enableBackController"));
        Assert.Equal("Features init JSON Parse crashed", Assert.Single(Events, e => e.Name == "warning").Properties["key"]);
    }

    [Fact]
    public void A_changed_partner_picture_is_noted()
    {
        Settings.PartnerSplash = "p1";
        Splash("10");
        Assert.Equal(("10", false), (Settings.PartnerSplashTs, Settings.IsSplashTsNew));
        Splash("11");
        Assert.Equal(("11", true), (Settings.PartnerSplashTs, Settings.IsSplashTsNew));

        static void Splash(string ts) => Features.Init(new Json { ["splash_timestamps"] = new Json { ["p1"] = ts } }.ToString());
    }

    static void Apply(string data) => Assert.True(Features.Init($$"""{"data":{{data}}}"""));
}
