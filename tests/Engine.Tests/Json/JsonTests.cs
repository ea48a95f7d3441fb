using Xunit;

namespace Quendrix.Engine.Tests;

public class JsonTests
{
    [Theory]
    [InlineData("150.7", 150, 150L, 150UL, 150.7)]
    [InlineData("-3.9", -3, -3L, 0UL, -3.9)]
    [InlineData("\"1700000000\"", 1700000000, 1700000000L, 1700000000UL, 1.7e9)]
    [InlineData("18446744073709551615", int.MaxValue, long.MaxValue, ulong.MaxValue, 18446744073709551615d)]
    [InlineData("-9223372036854775808", int.MinValue, long.MinValue, 0UL, -9223372036854775808d)]
    [InlineData("1e3", 1000, 1000L, 1000UL, 1000d)]
    [InlineData("\"7 apples\"", 0, 0L, 0UL, 0d)]
    [InlineData("null", 0, 0L, 0UL, 0d)]
    [InlineData("[5]", 0, 0L, 0UL, 0d)]
    public void Numbers_are_read_from_numbers_and_texts(string text, int i, long l, ulong u, double d)
    {
        var json = Json.Parse(text);
        Assert.Equal((i, l, u, d, (float)d), (json.AsInt(), json.AsLong(), json.AsULong(), json.AsDouble(), json.AsFloat()));
    }

    [Fact]
    public void What_is_missing_reads_as_nothing_and_null_is_told_apart()
    {
        var json = Json.Parse("""{"a":null,"b":[1,{"c":"true"}],"d":"yes"}""");
        var missing = json["x"]["y"][3]["z"];
        Assert.Equal(("", 0, 0f, false, 0), (missing.AsText(), missing.AsInt(), missing.AsFloat(), missing.AsBool(), missing.Count));
        Assert.Equal(("?", 9, true), (missing.AsText("?"), json["a"].AsInt(9), json["a"].AsBool(true)));
        Assert.False(missing.Exists);
        Assert.True(json["a"].Exists && json["a"].IsNull && !missing.IsNull);
        Assert.True(json["b"][1]["c"].AsBool());
        Assert.False(json["d"].AsBool(true));
        Assert.False(json["b"][-1].Exists || json["b"][2].Exists || json["b"]["c"].Exists || json["d"][0].Exists);
    }

    // Results and tasks are compared by their text, so nothing may change on the way.
    [Theory]
    [InlineData("""{"z":1,"a":{"ts":18446744073709551615,"f":5.0,"e":1E+2,"m":-0},"l":[true,false,null,"",[],{}]}""")]
    [InlineData(""" "tab\t quote\" back\\ line\n bell\u0007 Grüße 你好 🐶 /" """)]
    public void Compact_text_survives_reading_and_writing(string text) =>
        Assert.Equal(text.Trim(), Json.Parse(text).ToString());

    [Fact]
    public void Escapes_are_read()
    {
        Assert.Equal("é/🐶\b\f\r", Json.Parse("""  "\u00e9\/\ud83d\udc36\b\f\r"  """).AsText());
        Assert.Equal(1, Json.Parse("""{"\u0061b":1}""")["ab"].AsInt());
    }

    [Fact]
    public void A_tree_can_be_built_and_changed()
    {
        var json = new Json { ["ts"] = 5000000000ul, ["size"] = 0.1f, ["words"] = Json.Array("a", 2, true), ["old"] = 1 };
        json["words"].Add(new Json { ["n"] = (string?)null });
        json["size"] = 2.5;
        json["old"] = Json.Missing;
        var copy = json.Clone();
        json["words"].RemoveAt(0);
        Assert.Equal("""{"ts":5000000000,"size":2.5,"words":[2,true,{"n":null}]}""", json.ToString());
        Assert.Equal("""{"ts":5000000000,"size":2.5,"words":["a",2,true,{"n":null}]}""", copy.ToString());
        Assert.Equal("{\n  \"n\": null\n}", json["words"][2].ToIndentedString());
        Assert.Throws<InvalidOperationException>(() => json["ts"]["x"] = 1);
    }

    [Fact]
    public void A_doubled_name_keeps_its_place_and_the_last_value() =>
        Assert.Equal("""{"a":{"a":3},"b":2}""", Json.Parse("""{"a":1,"b":2,"a":{"a":0,"a":3}}""").ToString());

    [Fact]
    public void Members_of_large_objects_are_found_after_changes()
    {
        var json = Json.Parse("{" + string.Join(",", Enumerable.Range(0, 5000).Select(i => $"\"k{i}\":{i}")) + "}");
        Assert.Equal(4999, json["k4999"].AsInt());
        Assert.True(json.Remove("k0"));
        json["new"] = 7;
        json["k1"] = 8;
        Assert.Equal((4999, 7, 8, false), (json["k4999"].AsInt(), json["new"].AsInt(), json["k1"].AsInt(), json.Has("k0")));
        Assert.Equal("k1", json.Members[0].Key);
    }

    [Theory]
    [InlineData("", 1, 1)]
    [InlineData("{\"a\":1,\n\"b\" 2}", 2, 5)]
    [InlineData("[1,]", 1, 4)]
    [InlineData("{\"a\":1,}", 1, 8)]
    [InlineData("[1 2]", 1, 4)]
    [InlineData("[1] x", 1, 5)]
    [InlineData("\"open", 1, 2)]
    [InlineData("\"\\x\"", 1, 4)]
    [InlineData("\"\\u12", 1, 4)]
    [InlineData("01", 1, 3)]
    [InlineData("1.", 1, 3)]
    [InlineData("-", 1, 2)]
    [InlineData("nul", 1, 1)]
    [InlineData("{\"a", 1, 2)]
    public void Broken_texts_name_the_place(string text, int line, int column)
    {
        var e = Assert.Throws<JsonParseException>(() => Json.Parse(text));
        Assert.Equal((line, column), (e.Line, e.Column));
        Assert.False(Json.TryParse(text, out var json) || json.Exists);
    }

    [Fact]
    public void Deep_nesting_and_a_tree_that_holds_itself_end_as_errors()
    {
        Assert.Throws<JsonParseException>(() => Json.Parse(new string('[', 1_000_000)));
        Assert.Equal(800, Json.Parse(new string('[', 400) + new string(']', 400)).ToString().Length);
        var loop = Json.Array();
        loop.Add(loop);
        Assert.Throws<InsufficientExecutionStackException>(() => loop.ToString());
    }
}
