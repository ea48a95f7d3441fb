namespace Quendrix.Tests;

public sealed class BibleTextTests : GameTest
{
    static readonly BibleVerse[] keys = [new() { id = 1, reference = "1 John 4:19", text = "We love him.", audioPath = "key.mp3" }];

    static readonly BibleVerse[] story =
    [
        new() { id = 2, reference = "Genesis 6:22", text = "Thus did Noah;\n\nso did he." },
        new() { id = 3, reference = "Genesis 7:1", text = " " },
        new() { id = 4, text = "And the rain was upon the earth.", audioPath = "rain.mp3" },
    ];

    public BibleTextTests() => ColorUtils.UpdateColorTheme();

    [Fact]
    public void Headings_come_only_with_key_verses_and_blank_verses_are_skipped()
    {
        Assert.Equal([2, 1, 0],
            new BibleText[] { new(keys, story), new(keys, null), new(null, story) }.Select(text => text.Markup.Split("***").Length - 1));
        var both = new BibleText(keys, story);
        Assert.Equal([(1, 0), (2, 1), (4, 3)], both.Parts.Select(part => (part.id, part.paragraphIdx)));
        // A part without a reference belongs to the one before it.
        Assert.Equal([-1, 0, 1, 1, 1], new[] { -1, 0, 1, 2, 3 }.Select(both.PartAt));
        Assert.Equal([2, 2, 0], new[] { 0, 1, 2 }.Select(both.GetNextVoiceoverIdx));
        Assert.Equal([-1, 0, 0], new[] { 0, 1, 2 }.Select(both.GetPrevVoiceoverIdx));
    }

    [Theory]
    [InlineData("Thus did Noah, so did he!", "Genesis\u00A06:22", false)]
    [InlineData("Thus truly did Noah so", "Genesis 6:22", false)]
    [InlineData("Thus did Noah", "Exodus 1:1", true)]
    [InlineData("Let there be light", "Genesis 1:3", true)]
    public void A_passage_from_elsewhere_is_added_at_the_end(string passage, string reference, bool isAdded)
    {
        var text = new BibleText(keys, story);
        text.Include(passage, reference);
        Assert.Equal(isAdded, text.Markup.EndsWith($"\n##{reference}\n{passage}\n"));
        Assert.Equal(isAdded ? 4 : 3, text.Parts.Count);
    }
}
