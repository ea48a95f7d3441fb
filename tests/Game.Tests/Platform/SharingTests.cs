using Quendrix.Painting;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public sealed class SharingTests : PlayedTask
{
    const int Quiz = 1, Sheep = 69, Reward = 50;

    string[] Copies => [.. Directory.GetFiles(SharedFolder).Select(file => Path.GetFileName(file)).Order()];

    IEnumerable<string> Reports => from e in Events where e.Name == "shareShown"
                                   select $"{e.Properties["request"]} {e.Properties.GetValueOrDefault("response")} {e.Properties["destination"]}";

    static void OpenDialog()
    {
        TaskScreen.ShowShareDialogForPicture(default, isAfterGoFwd: false);
        Seconds(1.5);
    }

    [Fact]
    public void A_painted_picture_passes_the_gate_into_the_folder_and_its_diamonds_survive_a_kill()
    {
        OpenTask(Sheep);
        var view = TaskScreen.Object.GetBelow<CanvasView>()!;
        Tap(At(view.Object.ToWorld(view.Texture.Size * new Vec2(0, 0.4f))), then: 30);
        Until(() => !BackgroundWork.IsPending);
        TapForward();
        Until(() => DonePanel.IsInstance && DonePanel.Instance.IsPanelShown, atMost: 30);
        LookAtBar();
        int before = Totals.Diamonds;
        var canvas = view.Texture;
        Tap("btn1", then: 90);
        Shot("share-dialog");
        Assert.False(Sees("SendToUs"));

        Tap("SaveToDisk");
        Shot("share-gate");
        Type("0\n");
        Key("Escape");
        Seconds(1);
        Assert.True(SharingDialog.IsOpen && TaskScreen.IsPaused);
        Assert.Empty(Copies);

        Tap("SaveToDisk");
        PassGate();
        Until("Sheep.png");
        Seconds(0.5);
        Shot("share-saved");
        var copy = Texture.Decode(File.ReadAllBytes(Path.Combine(SharedFolder, Assert.Single(Copies))), keepPixels: true);
        Assert.Equal(canvas.Size, copy.Size);
        Assert.Equal(canvas.Sample(0.5f, 0.9f).WithAlpha(1), copy.Sample(0.5f, 0.9f));
        Assert.NotEqual(Color.White, copy.Sample(0.5f, 0.9f));
        Until(() => !Scene.Find("SharingDialog"));
        Assert.False(TaskScreen.IsPaused);
        Assert.Equal(["sharePicture willShare unknown"], Reports);
        Game.ResetLastLessonId();
        Kill();
        Assert.Equal(before + Reward, Totals.Diamonds);
    }

    [Fact]
    public void A_failed_copy_pays_nothing_and_closing_leads_back_to_the_task()
    {
        OpenTask(Quiz);
        Directory.Delete(SharedFolder);
        OpenDialog();
        Shot("share-screenshot");
        Tap("SaveToDisk");
        PassGate();
        Until("could not be saved");
        Seconds(4);
        Assert.Equal((0, true), (Earned.Diamonds, SharingDialog.IsOpen));
        Key("Escape");
        Key("Escape");
        Seconds(1);
        Assert.Equal("sharePicture cancel unknown", Reports.Last());
        Assert.False(Scene.Find("SharingDialog") || TaskScreen.IsPaused);

        // Pushing it out is no cancel.
        OpenDialog();
        Events.Clear();
        Drag(ScreenMiddle, ScreenMiddle - new Vec2(200, 0), then: 60);
        Assert.False(Scene.Find("SharingDialog") || TaskScreen.IsPaused);
        Assert.Empty(Reports);
    }

    [Fact]
    public void A_song_that_may_be_shared_is_copied_from_the_music_room()
    {
        OpenTask(1, lesson: 901);
        Tap("icon_0");
        Tap("shareBtn", then: 90);
        Shot("share-music");
        Tap("SaveToDisk");
        Until(() => !Scene.Find("SharingDialog"));
        Assert.EndsWith(".mp3", Assert.Single(Copies));
        Assert.Equal(Reward, Earned.Diamonds);
    }

    [Fact]
    public void A_song_is_saved_without_the_gate_once_and_never_over_another()
    {
        OpenTask(Quiz);
        foreach (string part in (string[])["1", "2", "2", "1"])
        {
            Storage.WriteString("/song.ogg", part);
            var dialog = SharingDialog.Show(Assets.Picture("Thumbnails/tn_snake"), shareFromShopMode: true);
            (dialog.ShareFilePath, dialog.titleTextForSend) = ("/song.ogg", "The story of David, part " + part);
            Seconds(1.5);
            Shot("share-song");
            Tap("SaveToDisk");
            Until(() => !Scene.Find("SharingDialog"));
            MessageBox.DestroyAll();
        }
        Assert.Equal(2 * Reward, Earned.Diamonds);
        Assert.Equal(["The_story_of_David_p 2.ogg", "The_story_of_David_p.ogg"], Copies.Order(StringComparer.Ordinal));
        Assert.Equal("1", File.ReadAllText(Path.Combine(SharedFolder, "The_story_of_David_p.ogg")));
    }

    [Theory]
    [InlineData("Praise the Lord!", "Praise_the_Lord")]
    [InlineData("../../.bashrc", "bashrc")]
    [InlineData("C:\\a\n\0b", "Cab")]
    [InlineData("?! …", "file")]
    [InlineData("Ноев ковчег", "Ноев_ковчег")]
    public void A_title_becomes_a_harmless_name(string title, string name) => Assert.Equal(name, SavedFileName.Of(title));

    [Fact]
    public void No_text_adds_a_field_to_a_mail() => Assert.Equal("mailto:post@example.org?subject=a%26bcc%3Db&body=1%0D%0A%3Fattach%3Dc",
        DesktopOutside.MailAddress(new(ShareFileType.Text, "1\n?attach=c", "a&bcc=b", ToEmail: "post@example.org")));
}
