using System.Threading;
using Quendrix.Testing;
using Xunit;

namespace Quendrix.Engine.Tests;

public sealed class PreferencesTests : SceneTest
{
    readonly TempFolder temp = new();

    string Place => temp.File("settings/preferences.json");

    public override void Dispose()
    {
        temp.Dispose();
        base.Dispose();
    }

    [Fact]
    public void Values_keep_their_type_over_a_restart()
    {
        using (var first = new Preferences(Place))
        {
            first.SetInt("int", int.MinValue);
            first.SetFloat("float", 5);
            first.SetFloat("small", 1.17549435E-38f);
            first.SetText("text", "12 \"Grüße\"\n");
            first.SetInt("gone", 1);
            first.Delete("gone");
        }
        using var second = new Preferences(Place);
        Assert.Equal((int.MinValue, 5f, 1.17549435E-38f, "12 \"Grüße\"\n"),
            (second.GetInt("int"), second.GetFloat("float"), second.GetFloat("small"), second.GetText("text")));
        Assert.Equal((7, 7f, "7"), (second.GetInt("text", 7), second.GetFloat("int", 7), second.GetText("int", "7")));
        Assert.Equal((true, false, 3), (second.Exists("int"), second.Exists("gone"), second.GetInt("gone", 3)));
        second.DeleteAll();
        second.Save();
        Assert.False(new Preferences(Place).Exists("int"));
    }

    [Fact]
    public void A_change_saves_itself_for_the_owner_only()
    {
        using var preferences = new Preferences(Place);
        preferences.SetInt("score", 1);
        Assert.True(SpinWait.SpinUntil(() => File.Exists(Place), 5000));
        Assert.Equal(1, new Preferences(Place).GetInt("score"));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Place));
    }

    [Theory]
    [InlineData("{\"score\": 4")]
    [InlineData("")]
    [InlineData("[]")]
    public void A_broken_file_is_put_aside_and_the_copy_serves(string broken)
    {
        using (var first = new Preferences(Place)) first.SetInt("score", 41);
        File.WriteAllText(Place, broken);
        using (var second = new Preferences(Place))
        {
            Assert.Equal(41, second.GetInt("score"));
            second.SetInt("score", 42);
        }
        Assert.Equal(broken, File.ReadAllText(Place + ".damaged"));
        Assert.Equal(42, new Preferences(Place).GetInt("score"));
    }

    [Fact]
    public void While_another_program_holds_the_file_the_copy_serves_and_neither_is_lost()
    {
        using (var first = new Preferences(Place)) first.SetInt("score", 41);
        using (HeldFile.Open(Place))
        {
            Assert.Equal(41, new Preferences(Place).GetInt("score"));
            using var other = HeldFile.Open(Place + ".copy");
            using var blind = new Preferences(Place);
            blind.SetInt("sound", 1);
            blind.SetInt("score", blind.GetInt("score") + 1);
            Assert.True(blind.Save());
            using (var next = new Preferences(Place)) Assert.Equal((1, 1), (next.GetInt("sound"), next.GetInt("score")));
            other.Dispose();
            Assert.True(blind.Save());
            Assert.Equal(41, blind.GetInt("score"));
        }
        using var last = new Preferences(Place);
        Assert.Equal((41, 1), (last.GetInt("score"), last.GetInt("sound")));
        last.SetInt("sound", 2);
        Assert.True(last.Save());
        Assert.Equal([Place, Place + ".copy"], Directory.GetFiles(Path.GetDirectoryName(Place)!).Order());
    }

    [Fact]
    public void While_the_disk_fails_the_values_are_unknown_and_nothing_takes_their_place()
    {
        using (var first = new Preferences(Place)) first.SetInt("score", 41);
        string folder = Path.GetDirectoryName(Place)!;
        Directory.Move(folder, temp.File("away"));
        // A link to itself gives another error than "not found", also to whoever asks whether a file below it exists.
        File.CreateSymbolicLink(folder, folder);
        using var blind = new Preferences(Place);
        blind.SetInt("sound", 1);
        Assert.Equal((false, true, false), (blind.IsNew, blind.IsUnread, blind.Save()));

        File.Delete(folder);
        Directory.Move(temp.File("away"), folder);
        Assert.True(blind.Save());
        Assert.Equal((false, 41, 1), (blind.IsUnread, blind.GetInt("score"), blind.GetInt("sound")));
    }

    [Fact]
    public void A_disk_that_refuses_is_no_end()
    {
        File.WriteAllText(temp.File("settings"), "a file where the folder should be");
        using var preferences = new Preferences(Place);
        preferences.SetInt("score", 1);
        Assert.False(preferences.Save());
        Assert.Equal(1, preferences.GetInt("score"));
        File.Delete(temp.File("settings"));
        Assert.True(preferences.Save());
    }
}
