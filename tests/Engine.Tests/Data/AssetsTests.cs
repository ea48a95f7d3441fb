using Xunit;

namespace Quendrix.Engine.Tests;

public sealed class AssetsTests : IDisposable
{
    readonly TempFolder temp = new();

    public AssetsTests() => Assets.AddFolder(temp.Path);

    public void Dispose()
    {
        Assets.RemoveFolder(temp.Path);
        temp.Dispose();
    }

    [Fact]
    public void Assets_are_found_by_path_without_ending_whatever_the_case()
    {
        foreach (var name in new[] { "Preloaded/app_texts.any.json", "Preloaded/app_texts.en-gb.json", "Preloaded/app_texts.json",
            "Templates/Button/Round.png", "Button/Round.ogg", "magic" })
        {
            Directory.CreateDirectory(Path.GetDirectoryName(temp.File(name))!);
            File.WriteAllText(temp.File(name), name);
        }

        Assert.Equal("Preloaded/app_texts.any.json", Assets.Text("preloaded/App_Texts.any"));
        Assert.Equal("Preloaded/app_texts.en-gb.json", Assets.Text("/Preloaded/app_texts.en-gb"));
        Assert.Equal("Preloaded/app_texts.json", Assets.Text("Preloaded/app_texts"));
        foreach (var path in new[] { "Templates/Button/Round", "prefabs/button/round", "Button/Round" })
        {
            Assert.EndsWith(".png", Assets.FileOf(path, AssetKind.Picture));
            Assert.EndsWith(".ogg", Assets.FileOf(path, AssetKind.Sound));
        }
        Assert.Equal(5, Assets.Bytes("magic")!.Length);
        Assert.Null(Assets.Text("Button/Round"));
        Assert.False(Assets.Exists("Preloaded/app_texts.de"));
    }
}
