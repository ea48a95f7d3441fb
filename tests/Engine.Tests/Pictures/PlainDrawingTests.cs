using System.Text;
using System.Threading.Tasks;
using Xunit;

namespace Quendrix.Engine.Tests;

/// <summary>Drawings as strangers may send them, and as drawing programs write them.</summary>
public class PlainDrawingTests : DrawnTest
{
    const string Start = "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' width='100' height='100'>";

    static async Task<bool> IsDrawn(string parts) =>
        await Task.Run(() => VectorPicture.Parse($"{Start}{parts}</svg>")).WaitAsync(TimeSpan.FromSeconds(20), TestContext.Current.CancellationToken) is VectorPicture;

    static string Repeat(string part, int times) => string.Concat(Enumerable.Repeat(part, times));

    [Theory]
    [InlineData("<g stroke='red' stroke-dasharray='.1 .1'>{0}</g>", "<path d='M0 0h99'/>")]
    [InlineData("<linearGradient id='a'><stop stop-color='red'/><stop offset='1'/></linearGradient>{0}", "<rect width='99' height='99' fill='url(#a)'/>")]
    [InlineData("<filter id='a'><feGaussianBlur stdDeviation='9'/></filter>{0}", "<rect width='99' height='99' filter='url(#a)'/>")]
    [InlineData("<mask id='a'><rect width='99' height='99' fill='#fff'/></mask>{0}", "<rect width='99' height='99' mask='url(#a)'/>")]
    [InlineData("<clipPath id='a'>{0}</clipPath><rect width='99' height='99' clip-path='url(#a)'/>", "<circle r='9'/>")]
    [InlineData("{0}", "<g opacity='.5'><rect width='99' height='99'/><path d='M0 0h9'/></g>")]
    [InlineData("{0}", "<rect width='99' height='99' fill-opacity='.5'/>")]
    [InlineData("<path d='M0 0{0}'/>", "L99 98L1 2")]
    [InlineData("<path transform='scale(.1)' d='M0 0{0}'/>", "L99 98L1 2")]
    [InlineData("{0}", "<style>.a { }</style><g class='a'/>")]
    public async Task Few_letters_that_ask_for_much_work_are_refused(string drawing, string part)
    {
        Assert.False(await IsDrawn(string.Format(drawing, Repeat(part, 15_000))));
        Assert.True(await IsDrawn(string.Format(drawing, Repeat(part, 15))));
    }

    [Fact]
    public async Task What_takes_long_before_the_painting_is_refused_or_left_out()
    {
        Assert.True(IsRead("<!ENTITY ns 'urn:my'><!ATTLIST svg xmlns:a CDATA 'urn:a'>", "<a/>"));
        Assert.False(IsRead("<!ELEMENT a (b)>", "<a/>"));
        Assert.False(IsRead(Repeat("<!ENTITY a 'a'>", 300), "<a/>"));
        Assert.False(IsRead($"<!ATTLIST a {string.Concat(Enumerable.Range(0, 100).Select(i => $"a{i} CDATA '' "))}>", $"<metadata>{Repeat("<a/>", 100_000)}</metadata>"));
        Assert.False(IsRead("", new string(' ', 8_000_000)));
        Assert.False(IsRead("", $"<a {string.Concat(Enumerable.Range(0, 150_000).Select(i => $"a{i}='' "))}/>"));
        Assert.True(IsRead("", $"<desc>{new string('=', 150_000)}</desc>"));

        Assert.True(await IsDrawn($"<rect id='a' width='9' height='9' fill='url(#{new string('9', 3_000_000)})'/>{Repeat("<use href='#a'/>", 6000)}"));
        Assert.True(await IsDrawn($"<path d='{Repeat("M1 1h1v1zM98 98h1v1z", 3000)}'/>"));
        Assert.False(await IsDrawn($"<path d='M99999 0h1M0 0{Repeat("L99 98L1 2", 5000)}'/>"));
        var star = $"<path d='M0 0{Repeat("L99 98L1 2", 500)}'/>";
        Assert.False(await IsDrawn($"<clipPath id='a'>{star}{star}</clipPath><rect width='99' height='99' clip-path='url(#a)'/>"));

        static bool IsRead(string declarations, string parts) =>
            VectorPicture.Decode([.. Encoding.Unicode.Preamble, .. Encoding.Unicode.GetBytes($"<!DOCTYPE svg [{declarations}]>{Start}{parts}</svg>")], "") is VectorPicture;
    }

    [Theory]
    [InlineData("g", "<use href='#{0}'/>", false)]
    [InlineData("symbol", "<use xlink:href='#{0}'/>", false)]
    [InlineData("clipPath", "<rect width='9' height='9' clip-path='url(#{0})'/>", true)]
    [InlineData("mask", "<rect width='9' height='9' style='mask: url(&quot;#{0}&quot;)'/>", true)]
    [InlineData("pattern", "<rect width='9' height='9' fill='url(#{0})'/>", true)]
    public async Task Parts_that_name_each_other_end_soon(string holder, string reference, bool isDrawn)
    {
        var parts = "<rect id='level0' width='9' height='9'/>";
        for (var level = 1; level <= 7; level++)
            parts += $"<{holder} id='level{level}'>{Repeat(string.Format(reference, $"level{level - 1}"), 10)}</{holder}>";
        Assert.Equal(isDrawn, await IsDrawn($"<defs>{parts}</defs>{string.Format(reference, "level7")}"));
        await IsDrawn($"<{holder} id='a'>{string.Format(reference, "a")}</{holder}>{string.Format(reference, "a")}");
    }

    [Fact]
    public async Task Senseless_values_are_left_out()
    {
        Assert.True(await IsDrawn($"<rect width='{Repeat("calc(", 50_000)}' height='9'/>"));
        Assert.True(await IsDrawn($"<style>{Repeat("/* ", 300_000)}</style><g transform='{new string(' ', 200_000)}'/>"));
        foreach (var nonsense in new[] { "<html/>", "<svg xmlns='urn:other'/>", "<svg width='1e30' height='1e30'/>", $"<svg>{Repeat("<g>", 100_000)}" })
            Assert.False(VectorPicture.Parse(nonsense) is VectorPicture);
    }

    /// <summary>A search by the rules of Thai passes over punctuation, such as the end of a comment.</summary>
    [CulturedFact(["de-DE", "th-TH"])]
    public void What_drawing_programs_write_looks_as_it_should()
    {
        Sprite.Create("drawing", null, VectorPicture.Parse("""
            <?xml version="1.0" encoding="utf-16"?>
            <!DOCTYPE svg PUBLIC "-//W3C//DTD SVG 1.1//EN" "http://www.w3.org/Graphics/SVG/1.1/DTD/svg11.dtd" [<!ENTITY ns "http://www.w3.org/2000/svg">]>
            <svg xmlns="&ns;" xmlns:xlink="http://www.w3.org/1999/xlink" xmlns:my="urn:my" viewBox="0 0 80 20" width="400" height="100">
              <style>/* Sheet */ rect { fill: #00F } .st0, .st1 { fill: #0F0 } .st1 { stroke: none } @media print { .st0 { fill: #000 } .st1 { fill: #000 } }</style>
              <switch>
                <foreignObject requiredExtensions="urn:my"/>
                <g>
                  <rect class="st1 st0" my:width="3" width="10" height="20" style="opacity: 1"/>
                  <defs><rect id="half" x="5" width="5" height="20"/></defs>
                  <clipPath id="cut"><use xlink:href="#half" x="10"/></clipPath>
                  <g clip-path="url(#cut)"><rect x="10" width="10" height="20"/></g>
                  <path d="M20 0h10&#10;&#9;v20h-10z" style="fill:url(#shades)"/>
                  <rect x="-5" y="5" width="10" height="20" transform="translate(34.5.5)translate(.5-5.5)" style="fill: var(--paint, #F00) !important; fill: color(display-p3 1 0 0)"/>
                  <rect x="40" width="10" height="20" style="fill: url(#dots) #FF0"/>
                  <rect x="50" width="10" height="20" style="fill: url(#dots)"/>
                  <rect x="60" width="10" height="20" transform="rotate(180)" style="fill: #080; transform-box: fill-box; transform-origin: 50% 50%"/>
                  <path d="M50 0h5v20h-5z" fill="#F00" mask="url(#faint)"/>
                  <path d="M55 0h5v20h-5z" fill="#F00" mask="url(#seen)"/>
                  <use xlink:href="#sign" width="20" height="20" style="transform: translate(60px, 20px) rotate(.5turn) scaleX(-1)"/>
                </g>
              </switch>
              <pattern id="dots"/>
              <filter id="white"><feColorMatrix values="0 0 0 0 1 0 0 0 0 1 0 0 0 0 1 0 0 0 1 0"/></filter>
              <mask id="faint"><g filter="url(#white)"><rect width="80" height="20" fill-opacity=".2"/></g></mask>
              <mask id="seen"><g filter="url(#white)"><rect width="80" height="20"/></g></mask>
              <linearGradient id="shades" xlink:href="#stops"/><linearGradient id="stops"><stop stop-color="#0FF"/></linearGradient>
              <symbol id="sign" viewBox="0 0 2 2"><path fill="#F0F" d="M1 0h1v2h-1z"/></symbol>
            </svg>
            """.Trim()));
        Draw();
        var seen = Enumerable.Range(0, 16).Select(i => At(-187 + 25 * i, 0));
        Assert.Equal("00FF00 00FF00 FFFFFF 0000FF 00FFFF 00FFFF FF0000 FF0000 FFFF00 FFFF00 FFCCCC FF0000 008800 008800 FF00FF FF00FF", string.Join(' ', seen));
    }

    [Fact]
    public void What_is_left_out_is_named_with_its_line()
    {
        var drawing = PlainDrawing.Of($$"""
            {{Start}}
            <text>Noah</text>
            <g style="display:none"><image xlink:href="data:image/png;base64,AAAA"/></g>
            <image xlink:href="data:image/png;base64,AAAA"/>
            <marker id="arrow"/><marker id="unused"/>
            <path style="marker-end:url(#arrow)" d="M0 0h9"/>
            <filter id="shadow"><feOffset dx="2"/></filter><rect filter="url(#shadow)"/>
            <text style="display: inline"><tspan> </tspan></text><text/>
            <filter id="same"><feColorMatrix values="1 0 0 0 0  0 1 0 0 0  0 0 1 0 0  0 0 0 1 0"/></filter>
            <mask id="fade"><g filter="url(#same)"/></mask><rect mask="url(#fade)"/>
            <style>.st0, #a-b { fill: red } a:hover g { fill: red }</style>
            <style>g.st0 { fill: red }</style>
            </svg>
            """);
        Assert.Equal([(2, "text"), (4, "image"), (5, "marker"), (7, "filter"), (12, "style")], drawing.LeftOut.Order());
    }

    [Fact]
    public void Nothing_comes_from_outside_the_file()
    {
        var file = Path.GetTempFileName();
        try
        {
            File.WriteAllText(file, "rect { fill: #F00 }");
            Sprite.Create("drawing", null, VectorPicture.Parse($"""
                <!DOCTYPE svg [<!ENTITY outside SYSTEM "file://{file}">]>
                <svg xmlns="http://www.w3.org/2000/svg" width="80" height="80"><style>&outside;</style><rect width="80" height="80"/></svg>
                """));
            Draw();
            Assert.Equal("000000", At(0, 0));
        }
        finally
        {
            File.Delete(file);
        }
    }

    [Fact]
    public void Nothing_is_left_out_of_the_drawings_that_ship()
    {
        var assets = Path.Combine(AppContext.BaseDirectory, "../../../../../assets");
        foreach (var file in Directory.GetFiles(assets, "*.svg", SearchOption.AllDirectories))
            Assert.Empty(PlainDrawing.Of(File.ReadAllBytes(file)).LeftOut);
    }
}
