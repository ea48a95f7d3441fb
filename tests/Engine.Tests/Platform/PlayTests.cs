using Xunit;

namespace Quendrix.Engine.Tests;

public class PlayTests : SceneTest
{
    sealed class Door : Behaviour
    {
        public int Knocks;
        protected override void OnPointerClick() => Knocks++;
    }

    readonly Door door;

    public PlayTests()
    {
        Camera.CreateMain();
        var o = new SceneObject("Door") { LocalPosition = new(100, -300) };
        o.Add<BoxCollider>().Size = new(50, 80, 1);
        door = o.Add<Door>();
        var sign = new SceneObject("Sign", o) { LocalPosition = new(0, 100) }.Add<Label>();
        sign.Text = "<b>Come</b> in";
    }

    static PlayScript Play(string text)
    {
        var script = PlayScript.Parse(text);
        for (var i = 0; i < 600 && !script.IsOver; i++)
        {
            script.Advance();
            GameLoop.Step(1 / 60f);
        }
        return script;
    }

    [Fact]
    public void It_taps_objects_places_and_words_and_waits_for_them()
    {
        door.Object.Add<BoxCollider>().Enabled = false;
        var script = Play("""
            // A comment, a blank line, then work

            until "Come in" 1
            tap "Door"
            tap 370 180
            tap 10 10
            """);
        Assert.Equal("", script.Failure);
        Assert.Equal(2, door.Knocks);
    }

    [Theory]
    [InlineData("tap \"Window\"", "there is no such object")]
    [InlineData("until \"Window\" 0.5", "did not appear")]
    [InlineData("dance", "no such command")]
    [InlineData("wait long", "wrong one")]
    [InlineData("drag 1 2", "lacks a value")]
    [InlineData("tree /", "denied")]
    [InlineData("tree \"\"", "wrong one")]
    public void The_first_failure_ends_it_and_tells_the_line(string command, string reason)
    {
        Console.SetError(TextWriter.Null);
        var script = Play($"wait 0\n{command}\ntap \"Door\"");
        Assert.True(script.IsOver);
        Assert.Contains("script:2", script.Failure, StringComparison.Ordinal);
        Assert.Contains(reason, script.Failure, StringComparison.Ordinal);
        Assert.Equal(0, door.Knocks);
    }

    [Theory]
    [InlineData(1000, 500, 9 / 16f, 359, 0, 281, 500)]
    [InlineData(540, 1920, 9 / 16f, 0, 480, 540, 960)]
    [InlineData(0, 0, 9 / 16f, 0, 0, 1, 1)]
    public void The_picture_keeps_its_shape_in_any_window(int width, int height, float aspect, int x, int y, int w, int h) =>
        Assert.Equal(new PictureFrame(x, y, w, h), PictureFrame.Fit(width, height, aspect));

    [Theory]
    [InlineData(1920, 1080, 1.7778f)]
    [InlineData(1366, 768, 1.7786f)]
    [InlineData(3440, 1440, 1.779f)]
    [InlineData(1280, 1024, 1.6f)]
    [InlineData(1080, 1920, 1.6f)]
    public void The_wide_picture_has_the_shape_of_the_display_within_limits(int width, int height, float aspect) =>
        Assert.Equal(aspect, DisplayChoice.WideAspect(width, height), 3);

    [Theory]
    [InlineData(null, 1920, 1080, true)]
    [InlineData(null, 1080, 1920, false)]
    [InlineData("{\"Sound\": 1}", 1920, 1080, false)]
    [InlineData("{\"Sound", 1920, 1080, false)]
    public void Only_the_first_start_on_a_wide_display_chooses_the_wide_picture(string? preferences, int width, int height, bool isWide)
    {
        using var temp = new TempFolder();
        if (preferences is not null) File.WriteAllText(temp.File("preferences.json"), preferences);
        Installation.Open(temp.Path);
        DisplayChoice.ChooseFirst(width, height);
        Assert.Equal(isWide, DisplayChoice.IsWide);
        DisplayChoice.IsWide = !isWide;
        Installation.Open(temp.Path);
        DisplayChoice.ChooseFirst(width, height);
        Assert.Equal(!isWide, DisplayChoice.IsWide);
        Installation.Close();
    }

    [Theory]
    [InlineData("--aspect 4:3 --headless --data d scene", 4 / 3f, null)]
    [InlineData("--aspect 0:3", 0, "shape")]
    [InlineData("--data", 0, "lacks")]
    [InlineData("--wings x", 0, "unknown")]
    public void Options_are_read_or_explained(string line, float aspect, string? problem)
    {
        var options = HostOptions.Parse(line.Split(' '), out var told);
        if (problem is null) Assert.Equal((aspect, true, "d", "scene"), (options!.Aspect, options.Headless, options.Data, options.Rest.Single()));
        else Assert.Contains(problem, told, StringComparison.Ordinal);
        Assert.True(HostOptions.Parse(["--help"], out told) is { IsHelp: true } && told == "");
    }

    [Fact]
    public void A_resting_scene_allocates_nothing()
    {
        for (var i = 0; i < 100; i++)
        {
            var o = new SceneObject("o" + i);
            o.Add<BoxCollider>();
            o.Add<Label>().Text = "Text " + i;
        }
        var renderer = new Renderer();
        using var surface = SkiaSharp.SKSurface.Create(new SkiaSharp.SKImageInfo(54, 96));
        Action draw = () => renderer.Draw(surface.Canvas, 54, 96);
        for (var i = 0; i < 100; i++) GameLoop.Step(1 / 60f, draw);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++) GameLoop.Step(1 / 60f, draw);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
