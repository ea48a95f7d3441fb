using Quendrix.TaskScripts;
using View = Quendrix.Models.Tasks.TaskMemorizeKeyVerse.View;

namespace Quendrix;

/// <summary>
/// A verse with a tile for every letter. Some are blank, and the child fills them in with the keys of a
/// <see cref="CustomKeyboard"/>. Its owner creates it, lays out the letters (<see cref="InitLettersObjs"/>), gives the stored
/// answer, subscribes, hides what is asked (<see cref="PreProcessingLetterObjects"/>), starts <see cref="AnimLettersToColor"/> and
/// then calls <see cref="UpdateThis"/> once a frame. In the default view the widget marks letters itself; the other games do it
/// their own way and are told.
/// </summary>
public partial class TextByLetters : QuendrixController
{
    const float TailWidth = 3;

    /// <summary>Tells several verses on one screen apart.</summary>
    public int id = -1;

    /// <summary>The running task, which is told of the first letter and of diamonds.</summary>
    public TaskScript? taskScript;

    /// <summary>The tiles in reading order, including hidden ones for spaces and line breaks.</summary>
    public SceneObject[] verseLettersObjs = [];

    /// <summary>The letter that is typed next; -1 and null when there is none.</summary>
    public int currentLetterIndex = -1;
    public SceneObject? selLtrObj;

    /// <summary>True until the letters start flying to their keys.</summary>
    public bool isAnimationRun = true;

    /// <summary>When set, touching a letter makes it the next one to type.</summary>
    public bool isClickable = true;

    Vec2 areaSize, textPadding;
    View view;
    bool isScrollable;
    ScrollingHelper? scrolling;
    QenSprite background = null!;

    public Vec2 AreaSize => areaSize;

    /// <summary>Null when the whole verse is in sight.</summary>
    public ScrollingHandler? scroller => scrolling ? scrolling.scroller : null;

    bool isViewDefault => view == View.Default;

    /// <param name="text">Empty when the letters are laid out already, by <see cref="GetAreaSizeByMaxFontSize"/>.</param>
    /// <param name="isScrollable">The letters stay large, and what doesn't fit scrolls.</param>
    /// <param name="size">That of the parent's collider when zero.</param>
    /// <param name="tilePosition">What the verse is said about: the area gets a tail that points there. None when zero.</param>
    public static TextByLetters CreateInstance(SceneObject parentTrf, string text, bool isScrollable, Vec2 size, Vec2 textPadding, VColors areaColors,
        string taskMissingLetters = "", string taskRemainingLetters = "", View view = View.Default,
        Action<int, int>? currIdxCb = null, Vec2 tilePosition = default)
    {
        if (size == Vec2.Zero) size = TaskUtils.GetAreaSize(parentTrf);
        var background = QenSprite.CreateSpriteFromCollection("TextByLetters", parentTrf, size, "FrameCollection", "texture_stroke", border: 0.5f,
            anchor: TaskUtils.Anchor.UpperCenter);
        background.Object.LocalPosition = new(0, size.Y / 2, -1);
        background.Color = areaColors.bubbleColor;
        var verse = background.Object.Add<TextByLetters>();
        (verse.background, verse.areaSize, verse.textPadding) = (background, size, textPadding);
        (verse.isScrollable, verse.view, verse.OnCurrLetterIdx) = (isScrollable, view, currIdxCb);
        verse.taskScript = _LessonScene?.lesson?.CurrentTaskScript;
        verse.SetColors(areaColors);
        if (tilePosition != Vec2.Zero) verse.AddTail(parentTrf, tilePosition);
        if (text != "")
            verse.VerseFormattedStr = PreprossesVerseStr(text, taskMissingLetters, taskRemainingLetters, verse.isViewDefault,
                out verse.missingLetters, out verse.remainingLetters, out verse.missingWords);
        return verse;
    }

    /// <summary>The tail begins just inside the area, so that no gap shows, at the point nearest to its target.</summary>
    void AddTail(SceneObject parent, Vec2 target)
    {
        float width = TailWidth * padding;
        Vec2 top = Object.Position;
        float side = Math.Max(0, areaSize.X / 2 - 1.5f * width);
        var from = new Vec2(Math.Clamp(target.X, top.X - side, top.X + side), target.Y > top.Y ? top.Y - width / 2 : top.Y + width / 2 - areaSize.Y);
        var way = target - from;
        var tail = QenSprite.CreateSpriteFromCollection("areaTail", parent, new(width, way.Length), "ButtonIconCollection", "bubbleTail",
            anchor: TaskUtils.Anchor.LowerCenter);
        tail.Color = background.Color;
        tail.Object.Position = new(from.X, from.Y, Object.Position.Z);
        tail.Object.EulerAngles = new(0, 0, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)) - 90);
    }

    /// <summary>Handles input; call it once a frame while the task takes input.</summary>
    public void UpdateThis()
    {
        bool isScrolling = scrolling && scrolling.UpdateScrolling();
        if (isClickable) TakeTouches(isScrolling);
    }

    /// <summary>Adds diamonds, optionally with a number that flies up.</summary>
    public void AddScore(int itemScore, bool isFlyShow, Vec3 pos)
    {
        if (taskScript) taskScript.AddAdditionalPointsScore(itemScore, false);
        CrystalScrt.AddDiamonds?.Invoke(itemScore);
        if (isFlyShow) ShowFlyingScore?.Invoke(Object, itemScore > 0 ? $"+{itemScore}" : $"{itemScore}", pos);
    }

    /// <summary>Lets a number rise from a place in the world. Set by the class that shows scores.</summary>
    public static Action<SceneObject, string, Vec3>? ShowFlyingScore;
}
