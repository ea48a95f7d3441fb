/*
 * Registers a factory under a path for each thing that letters stand on. The templates hold no
 * text: code such as CreateRotatingLetterTemplate instantiates one by its path and adds it. All
 * pictures come from CreateFace, to which CreateTile and CreateCube add colliders.
 */
using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>What letters stand on.</summary>
static class LetterTemplates
{
    /// <summary>
    /// Clones are scaled to their area with their text, so these decide how much a letter fills.
    /// </summary>
    const float Side = 64, KeySide = 100;

    [ModuleInitializer]
    internal static void Register()
    {
        // Verses.
        Templates.Register("Templates/Tasks/Common/prefLetterU", () => CreateTile("prefLetterU", "texture_stroke", Side, Borders.All(0.4f)));
        // Blanks in a text.
        Templates.Register("Templates/Tasks/Common/prefLetter2", () => CreateFace("prefLetter2", null, "texture_stroke", Side, Borders.All(0.4f)));
        // Keys: coloured bubbles.
        Templates.Register("Templates/Tasks/Common/prefLetter3", () => CreateTile("prefLetter3", "8primitiv_0", KeySide));
        Templates.Register("Templates/Tasks/Common/prefLetter1", CreateCube);
    }

    /// <summary>A quarter of a turn about x, upper side to the front, shows that the letter is right.</summary>
    static SceneObject CreateCube()
    {
        var cube = new SceneObject("prefLetter1");
        cube.Add<BoxCollider>().Size = new(Side, Side, Side);
        // CreateRotatingLetterTemplate finds both faces by these names and this nesting.
        var front = CreateFace("letterSprW", cube, "WoodenCube128", Side, default);
        front.LocalPosition = new(0, 0, -Side / 2);
        var solved = CreateFace("letterSprC", front, "texture_ylw_stroke1", Side, default);
        // Relative to the front at z -32, so it ends at (0, 32, 0) in the cube, the middle of its
        // upper side.
        solved.LocalPosition = new(0, Side / 2, Side / 2);
        solved.LocalEulerAngles = new(90, 0, 0);
        return cube;
    }

    static SceneObject CreateTile(string name, string spriteName, float side, Borders borders = default)
    {
        var tile = CreateFace(name, null, spriteName, side, borders);
        tile.Add<BoxCollider>().Size = new(side, side, 1);
        return tile;
    }

    /// <summary>
    /// Without a parent the face is the template's root; blanks stay without a collider.
    /// </summary>
    static SceneObject CreateFace(string name, SceneObject? parent, string spriteName, float side, Borders borders)
    {
        var face = Sprite.Create(name, parent, TaskUtils.FindCollection("FrameCollection")!, spriteName);
        face.Borders = borders;
        face.Size = new(side, side);
        return face.Object;
    }
}
