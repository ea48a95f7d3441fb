/*
 * Checks the reading of skeleton and atlas files from three sides: the figures in the assets
 * folder must load and have an idle animation, small wrong texts must give an exact message, and a
 * damaged real file must be read or refused with SkeletonFormatException. The first and last use
 * the real folder that Figures finds, so they need the assets above the test's output folder. The
 * wrong texts go straight to the parsers.
 */
using Xunit;
using static Quendrix.Engine.Tests.TestSkeleton;

namespace Quendrix.Engine.Tests;

public class SkeletonFileTests
{
    static string Figures
    {
        get
        {
            // Climbs from the output folder until a parent holds assets/figures/dog. Without one,
            // the climb ends at the root with an exception, because GetDirectoryName gives null
            // there.
            var folder = AppContext.BaseDirectory;
            while (!Directory.Exists(Path.Combine(folder, "assets", "figures", "dog"))) folder = Path.GetDirectoryName(folder)!;
            return Path.Combine(folder, "assets", "figures");
        }
    }

    [Fact]
    public void Every_figure_that_ships_can_idle()
    {
        Assets.AddFolder(Path.GetDirectoryName(Figures)!);
        foreach (var folder in Directory.GetDirectories(Figures).Where(f => Directory.GetFiles(f, "*.svg").Length > 0))
        {
            var asset = SkeletonAsset.Load("figures/" + Path.GetFileName(folder));
            Assert.NotNull(asset);
            // A missing "idle" fails here too, since null > 1 is false. The name is passed along
            // to tell which figure failed.
            Assert.True(asset.Data.FindAnimation("idle")?.Length > 1, asset.Name);
            foreach (var slot in asset.Data.Slots.Where(s => s.Attachment != null))
                Assert.True(asset.Data.FindAttachment(null, slot.Index, slot.Attachment!) != null, $"{asset.Name}: {slot.Name}");
        }
        Assets.RemoveFolder(Path.GetDirectoryName(Figures)!);
    }

    /// <summary>
    /// The atlas knows only the picture "card", which is why "hat" is refused. Assert.Throws wants
    /// exactly this exception type, not a derived one.
    /// </summary>
    [Theory]
    [InlineData("{", "Skeleton: no valid JSON in line 1")]
    [InlineData("[]", "Skeleton: no JSON object")]
    [InlineData("{}", "Skeleton: has no bones")]
    [InlineData("""{"bones":[{"name":"a"},{"name":"b","parent":"c"}]}""", "Bone \"b\": needs the bone \"c\", which does not stand before it")]
    [InlineData("""{"bones":[{"name":"a","x":"1"}]}""", "Bone \"a\": \"x\" is no number")]
    [InlineData("""{"bones":[{"name":"a"}],"slots":[{"name":"s","bone":"a"}],"skins":{"default":{"s":{"hat":{}}}}}""",
        "Attachment \"hat\" of the slot \"s\": the atlas has no picture \"hat\"")]
    [InlineData("""{"bones":[{"name":"a"}],"animations":{"run":{"bones":{"leg":{}}}}}""",
        "Animation \"run\": moves the bone \"leg\", which does not exist")]
    public void A_wrong_file_says_what_is_wrong(string json, string message) =>
        Assert.Equal(message, Assert.Throws<SkeletonFormatException>(() => SkeletonData.Parse(json, Atlas)).Message);

    [Theory]
    [InlineData("", "The atlas names no page")]
    [InlineData("page.png\ncard\nxy: 1, 2", "Atlas: \"page.png\" has no \"size\"")]
    [InlineData("page.png\nsize: 9, 9\ncard\nbounds: 1, 2", "Atlas: \"card\" needs 4 numbers as \"bounds\", not \"1, 2\"")]
    public void A_wrong_atlas_says_what_is_wrong(string text, string message) =>
        Assert.Equal(message, Assert.Throws<SkeletonFormatException>(() => SkeletonAtlas.Parse(text)).Message);

    /// <summary>Cuts, swaps and strange numbers in a real file: it is read or refused, and what is read can be played.</summary>
    [Fact]
    public void Damaged_files_never_crash()
    {
        var json = File.ReadAllText(Path.Combine(Figures, "dog", "dog.json"));
        var atlas = new SkeletonAtlas();
        var page = atlas.AddPage("page", 100, 100);
        // Each part gets a made-up place on the page, so that the undamaged attachments find their
        // pictures and only the damage can cause a refusal.
        foreach (var part in Directory.GetFiles(Path.Combine(Figures, "dog"), "*.svg"))
            atlas.Add(new(page, Path.GetFileNameWithoutExtension(part), 0, 0, 10, 10));
        // The fixed seed makes a failing round come back on the next run.
        var random = new Random(7);
        string[] scraps = ["-1", "1e30", "99999999999", "null", "\"\"", "[]", "{}", "0", "\"root\"", "true", ",", "]", "\"time\":"];
        var read = 0;
        for (var i = 0; i < 1500; i++)
        {
            var at = random.Next(json.Length);
            var end = Math.Min(json.Length, at + random.Next(12));
            if (i % 2 == 0)
            {
                // Replace one whole value, so that the JSON mostly stays valid.
                at = json.IndexOf(':', at) + 1;
                end = json.IndexOfAny([',', '}', ']'], at);
                // No colon after the chosen place makes IndexOf return -1 and so at 0; such a
                // round is skipped. In "x": 10, the 10 is replaced, but of an array only the part
                // up to its first comma, which breaks the JSON.
                if (at == 0 || end < 0) continue;
            }
            var damaged = json[..at] + scraps[random.Next(scraps.Length)] + json[end..];
            try
            {
                // Any exception other than SkeletonFormatException, from reading or from playing,
                // leaves the loop and fails the test.
                var data = SkeletonData.Parse(damaged, atlas);
                foreach (var animation in data.Animations) data.At(animation.Name, 0.3f);
                read++;
            }
            catch (SkeletonFormatException e)
            {
                Assert.DoesNotContain('\n', e.Message);
            }
        }
        // Guards the test itself: were nearly all rounds refused, or nearly all read, one of the
        // two paths would hardly be tried.
        Assert.InRange(read, 50, 1450);
    }
}
