namespace Quendrix.Tests;

public sealed class HelpersTests : GameTest
{
    [Fact]
    public void Log_lines_carry_their_colour_and_warnings_reach_analytics()
    {
        Dbg.Log("plain");
        Dbg.Log("clear", Color.Clear);
        Dbg.Log("sun", new Color(1, 235 / 255f, 4 / 255f));
        Dbg.LogDebug("hidden");
        Assert.Equal(["plain", "clear", "<color=#FFEB04>sun</color>"], Lines.Select(l => l.Text));

        (Main.lastActiveLesson, Main.lastActiveTask) = (12, 3);
        Dbg.LogDevWarning("more", "error", "key", forceShowOnScreen: true);
        Dbg.SendEventOnWarning("error", "key", "assets");
        Assert.Equal("<color=#FF0000><show_on_screen>more</color>", Lines[^1].Text);
        Assert.Equal((12, 3, "more", "true"),
            (Events[0].Properties["lessonId"], Events[0].Properties["taskId"], Events[0].Properties["addText"], Events[0].Properties["dev"]));
        Assert.Equal(("12", "gb", "assets"), (Events[1].Properties["lessonId"], Events[1].Properties["setLanguage"], Events[1].Properties["type"]));
    }

    [Fact]
    public void Mixed_orders_differ_from_their_own()
    {
        for (int i = 0; i < 50; i++)
        {
            int[] letters = [0, 1, 2, 3];
            TaskUtils.ShuffleArray(letters);
            Assert.All(letters.Select((letter, place) => letter != place), Assert.True);
            Assert.NotEqual([0, 1, 2], TaskUtils.RandomInt(3));
            Assert.Equal([0, 1, 2], TaskUtils.RandomInt(3).Order());
            Assert.NotEqual("aab", TaskUtils.RandomString("aab"));
        }
        Assert.Equal([0], TaskUtils.RandomInt(0));
        Assert.Equal(("", "aa"), (TaskUtils.RandomString(""), TaskUtils.RandomString("aa")));
        Assert.Equal(["x", "x"], TaskUtils.RandomString(["x", "x"]));
        Assert.Equal("TaskUtils.RandomString", Assert.Single(Events).Properties["key"]);
    }

    [Theory]
    [InlineData(1, 3, "acdbe")]
    [InlineData(3, 1, "adbce")]
    [InlineData(2, 2, "abcde")]
    public void An_element_moves_and_the_others_close_up(int from, int to, string expected)
    {
        var letters = "abcde".ToCharArray();
        TaskUtils.ShiftElement(letters, from, to);
        Assert.Equal(expected, new string(letters));
    }

    [Theory]
    [InlineData("en-GB", "GB")]
    [InlineData("de-DE-EURO", "DE")]
    [InlineData("sr-Latn-RS", "RS")]
    [InlineData("sr-RS-LATIN", "RS")]
    [InlineData("es-419", "419")]
    [InlineData("en", null)]
    public void The_country_of_a_culture(string culture, string? country) => Assert.Equal(country, PlatformAPIs.CountryOf(culture));

    [Fact]
    public void Plane_geometry()
    {
        Assert.True(TaskUtils.GetCenterOfPolygon([new(0, 0), new(2, 0), new(2, 2), new(0, 2)]) == new Vec2(1, 1));
        Assert.Equal(new Vec2(1, 0), TaskUtils.GetCenterOfPolygon([new(0, 0), new(2, 0)]));
        Assert.Equal(90, TaskUtils.GetAngleFromVector(new(0, 1), Vec3.Zero));
        Assert.True(TaskUtils.RotateVector(new(1, 0), 90) == new Vec2(0, 1));
        Assert.Equal(new Vec2(3, 2), TaskUtils.GetMaxSizeFromVertices([new(-1, 0), new(2, 2)]));
    }

    [Fact]
    public void Destroyed_objects_leave_their_parent_at_once()
    {
        QuendrixController.InitBaseObjs();
        var parent = new SceneObject("parent");
        SceneObject a = new("a", parent), b = new("b", parent);
        TaskUtils.DestroyTrf(null);
        TaskUtils.DestroyObjs(a, null);
        Assert.Equal([b], parent.Children);
        Assert.False(a);
        TaskUtils.DestroyTrf(b);
        Frames(1);
        Assert.Empty(QuendrixController.forDestroyTrf.Children);
    }

    [Theory]
    [InlineData("#fffffff", "FFFFFFFF")]
    [InlineData("FFC786", "FFC786FF")]
    [InlineData("#11223344", "11223344")]
    [InlineData("255,0,0,128", "FF000080")]
    [InlineData("300,-5,x,255", "FF0000FF")]
    [InlineData("", "00000000")]
    [InlineData("#FFF", "00000000", true)]
    [InlineData("255,0,0", "00000000", true)]
    public void Colours_from_texts(string text, string expected, bool isReported = false)
    {
        Assert.Equal(expected, ColorUtils.ColorToHex(ColorUtils.GetColorFromRGBAstr(text), numberSign: false));
        Assert.Equal(isReported ? 1 : 0, Events.Count);
    }

    [Fact]
    public void A_rainbow_goes_round()
    {
        // From blue (240 degrees) two thirds of the way: to green.
        Assert.Equal("#00FF00FF", ColorUtils.ColorToHex(ColorUtils.RainbowColor(new(0, 0, 1), 2 / 3f)));
    }

    [Fact]
    public void Capitals_ids_and_words()
    {
        SettingsTests.InstallLanguages("tr/tr-tr", "gb/en-gb");
        Assert.Equal("I", "i".ToUpperS());
        Settings.Language = "tr";
        Assert.Equal("İ", "i".ToUpperS());
        Assert.Equal((11, 62), (QenId.GetUUID(0).Distinct().Count(), QenId.GetUUID(100).Distinct().Count()));
        Assert.Equal((2, "ab", "abc"), ("  a  b ".WordCount(), "abc".Truncate(2), "abc".Truncate(5)));
        Assert.Equal(29, TimeUtils.EpochSecondsFromTime(DateTime.UnixEpoch.AddSeconds(29.9)));
        Assert.False(new[] { 1, 2 }.StructuralEquals(new[] { 2, 1 }));
    }

    [Fact]
    public void A_sequence_tells_how_it_ended()
    {
        var host = new SceneObject("host").Add<TouchBehaviourS>();
        var ends = new List<Exception?>();
        int steps = 0;
        host.StartThrowingSequence(Steps(fail: false), ends.Add);
        host.StartThrowingSequence(Steps(fail: true), ends.Add);
        Frames(40);
        Assert.Equal([null, "third"], ends.Select(e => e?.Message));
        Assert.Equal(5, steps);

        IEnumerator<Wait> Steps(bool fail)
        {
            steps++;
            yield return Wait.Frame;
            steps++;
            yield return Wait.Seconds(0.5);
            if (fail) throw new InvalidOperationException("third");
            steps++;
        }
    }
}
