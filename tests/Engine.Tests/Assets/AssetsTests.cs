using Xunit;

namespace Quendrix.Engine.Tests;

public sealed class AssetsTests : SceneTest
{
    readonly TempFolder temp = new();

    public AssetsTests() => Assets.AddFolder(temp.Path);

    public override void Dispose()
    {
        Assets.RemoveFolder(temp.Path);
        temp.Dispose();
        base.Dispose();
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
        Assert.False(Assets.Exists("Preloaded/app_texts.de"));
        for (var i = 0; i < 3; i++) Assert.Null(Assets.Text("Button/Round"));
        Assert.Single(Lines);
    }

    [Fact]
    public void The_pictures_of_a_folder_are_a_collection()
    {
        Directory.CreateDirectory(temp.File("Collections/Icons/old"));
        foreach (var (name, width) in new[] { ("two.svg", 20), ("One.svg", 10), ("old/three.svg", 30) })
            File.WriteAllText(temp.File("Collections/Icons/" + name),
                $"""<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="5"><rect width="9" height="5"/></svg>""");
        File.WriteAllText(temp.File("Collections/Icons/notes.txt"), "no picture");

        var icons = SpriteCollection.Load("Prefabs/Collections/Icons")!;
        Assert.Equal(["One", "two"], icons.Names);
        Assert.Equal(20, icons.Find("TWO")!.Size.X);
        Assert.Null(icons.Find("three"));
        Assert.Same(icons, SpriteCollection.Load("collections/icons"));
        Assert.Empty(Lines);
        Assert.Null(SpriteCollection.Load("Collections/Nothing"));
        Assert.Single(Lines);
    }

    [Fact]
    public void A_picture_is_read_once_until_somebody_frees_it()
    {
        File.WriteAllText(temp.File("star.svg"),
            """<svg xmlns="http://www.w3.org/2000/svg" width="30" height="20"><rect width="30" height="20"/></svg>""");
        File.WriteAllText(temp.File("broken.png"), "no picture");
        var star = Assets.Picture("Star")!;
        Assert.Equal(new Vec2(30, 20), star.Size);
        Assert.Same(star, Assets.Picture("star"));
        star.Free();
        Assert.Equal(new Vec2(30, 20), Assets.Picture("star")!.Size);
        Assert.True(Assets.Picture("broken") is Texture { HasFailed: true });
    }
}
