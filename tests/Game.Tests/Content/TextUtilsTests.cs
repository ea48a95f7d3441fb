using System.Security.Cryptography;
using System.Text;

namespace Quendrix.Tests;

public sealed class TextUtilsTests : GameTest
{
    [Theory]
    [InlineData("gb", "He said\\r\\n\\\"Go\\\"", "He said\n\"Go\"")]
    [InlineData("gb", "wait ... what...", "wait …what…")]
    [InlineData("gb", "... and then ...", "…and then…")]
    [InlineData("gb", "well-known - really -- yes − no", "well‐known – really — yes – no")]
    [InlineData("gb", "Jer–usalem –", "Jer‐usalem –")]
    [InlineData("gb", "( one )", " (one) ")]
    [InlineData("gb", "See {https://a-b.org/x?y=1-2} or http://c-d.org\\nsome-where", "See {https://a-b.org/x?y=1-2} or http://c-d.org\nsome‐where")]
    [InlineData("zh", "你好,世界!诺亚_方舟。好", "你好,世界！诺亚\u200A方舟。 好")]
    [InlineData("zh", "看https://a.org/?b=c_d:1 对吗?", "看https://a.org/?b=c_d:1 对吗？")]
    [InlineData("hi", "नो_आ", "नो\u200Bआ")]
    [InlineData("ar", "<size=40>نوح</size> 6:22", "<size=40>نوح</size> ٦:٢٢")]
    public void A_text_is_prepared_for_its_language(string language, string text, string expected) =>
        Assert.Equal(expected, TextUtils.PreprocessText(text, language));

    [Fact]
    public void A_text_that_is_ready_stays_the_same_object()
    {
        string verse = "So did he. Noah, and his sons.";
        Assert.Same(verse, TextUtils.PreprocessText(verse));
    }

    [Fact]
    public void A_mixed_word_has_its_letters_and_looks_different()
    {
        foreach (string word in new[] { "AB", "AAB", "ARK", "METHUSELAH", "AAAAAB" })
            for (int i = 0; i < 50; i++)
            {
                string mixed = TextUtils.Shuffle(word);
                Assert.NotEqual(word, mixed);
                Assert.Equal(TextUtils.SortStringABC(word), TextUtils.SortStringABC(mixed));
            }
        Assert.Equal(["", "A", "OOO"], new[] { "", "A", "OOO" }.Select(TextUtils.Shuffle));
    }

    [Theory]
    [InlineData(999.9f, "999")]
    [InlineData(1234, "1.2K")]
    [InlineData(1850, "1.8K")]
    [InlineData(1999, "1.9K")]
    [InlineData(-2500, "-2.5K")]
    [InlineData(2000000, "2M")]
    public void Large_numbers_are_short(float number, string expected) => Assert.Equal(expected, TextUtils.AbbreviateNumber(number));

    [Fact]
    public void Letters_are_compared_by_their_look_or_written_in_Latin()
    {
        Assert.Equal("ZUKA Abc", TextUtils.MakeSimilar("ЖукÄ Abc"));
        Assert.Equal("Zhuk Aerger ss", TextUtils.RemoveDiacritics("Жук Ärger ß"));
        Assert.Equal("nohisa", TextUtils.GetNotDuplicateLetters("noon, oh, is a…"));
    }

    [Theory]
    [InlineData("कि पि", "\uF311क िप")]
    [InlineData("क्षि", "\uF315\uF337")]
    [InlineData("स्तर ट्टी", "\uF35Bतर \uF5A2\uF61Fी")]
    [InlineData("र्क ढ\u093C Noah", "क\uF005 \u095D Noah")]
    public void Devanagari_is_joined_for_fonts_that_cant(string text, string expected) => Assert.Equal(expected, HindiCorrector.Correct(text));

    [Fact]
    public void Our_sum_of_a_text_is_the_usual_MD5_at_every_length()
    {
        for (int length = 0; length < 200; length++)
        {
            string text = string.Concat(Enumerable.Range(length, length).Select(i => (char)(' ' + i * 7 % 90)));
            Assert.Equal(Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(text))), TextUtils.CreateHashMD5(text));
        }
    }

    [Fact]
    public void Small_helpers()
    {
        Assert.Equal("one two\nthree", TextUtils.ToTwoLines("one two three"));
        Assert.Equal("sentence", TextUtils.GetLongestWordFromString("<color=#FF0000FF>one</color> sentence here"));
        Assert.Equal("MiniGame", TextUtils.ToCamelCase("mini_game"));
        Assert.Equal("a**", TextUtils.Truncate4Log("a😀bcd", 3));
        Assert.Equal("Hé 😀", TextUtils.FromHexString(TextUtils.ToHexString("Hé 😀") + "0"));
        Assert.Equal((255, 0), (TextUtils.IntFromHex("#0xFF"), TextUtils.IntFromHex("xyz")));

        Assert.Equal([new("e\u0301", 0, 1), new("a", 2, 2)], TextUtils.SplitWordByLangSymbols("e\u0301a"));
    }
}
