using System.Numerics;
using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>Builds the areas that a task's screen is divided into, from the top down: the title bubble, work areas and blanks.</summary>
public partial class TaskScript
{
    const float BackgroundWaitSeconds = 30, WorkAreaDepth = -10, TitleAreaDepth = -50;

    /// <summary>Gets the areas in units. Each that was built has its object in oArea, with a box collider of its size.</summary>
    public delegate void TaskAreas(Task.Area[] areasData);

    public BubbleUI_Script? titleBubbleScript;
    public SceneObject? oHeaderArea, oWorkArea, oWorkArea2;
    public Vec2 bubleAreaSize;

    protected float _workAreaTopYpos;

    /// <summary>The height that is kept free above the first area for the row of answer stars.</summary>
    protected float answerAreaHeight;

    protected void LoadTaskAreas(TaskAreas callback) => StartSequence(CoLoadTaskAreas(callback));

    protected IEnumerator<Wait> CoLoadTaskAreas(TaskAreas callback)
    {
        if (currentTask is not { } task) yield break;
        if (task.backgroundImage is not null)
        {
            pendingLoads++;
            yield return Wait.Until(() => !BackgroundImageScript.IsLoading, BackgroundWaitSeconds);
            pendingLoads--;
        }
        var areas = AreaPlan.InUnits(task);
        LoadPictures(areas.Select(area => area.areaImagePath), pictures =>
        {
            CreateTaskAreas(areas, pictures);
            callback(areas);
        });
    }

    protected void CreateTaskAreas(Task.Area[] areasData, Picture?[] areaBgTextures)
    {
        AreaPlan.Place(areasData, answerAreaHeight);
        int workAreas = 0;
        foreach (var (i, area) in areasData.Index())
        {
            var picture = areaBgTextures[i];
            area.oArea = area.areaType switch
            {
                Task.AreaType.Work => CreateWorkArea(area, workAreas++, picture),
                Task.AreaType.Title => CreateTitleArea(area, picture ? Color.Clear : area.bgColor),
                Task.AreaType.Blank when area.rect.Height > 0 => CreateUnseenArea("blankArea ", area, ScreenWidth, 0),
                _ => null,
            };
            if (picture && area.oArea) AddAreaPicture(area, i, picture, CurrentTask!.lesson.SizeOf(picture));
        }
        if (workAreas == 0) Dbg.LogDevWarning("Need set work area on backend !!!", "missing work area", "TaskScript.CreateTaskAreas");
    }

    SceneObject CreateUnseenArea(string name, Task.Area area, float width, float depth) =>
        TaskUtils.CreateAreaUI(name, Object, new(width, area.rect.Height), new Vec3(0, area.rect.Y, depth));

    SceneObject CreateWorkArea(Task.Area area, int number, bool hasPicture)
    {
        string suffix = number == 0 ? "" : $"{number + 1}";
        area.name = "work" + suffix;
        string name = "workArea" + suffix;
        var work = hasPicture ? CreateUnseenArea(name, area, ScreenWidth, WorkAreaDepth) : CreateColoredArea(name, area);
        if (number == 0) (oWorkArea, _workAreaTopYpos) = (work, area.rect.Y);
        if (number == 1) oWorkArea2 = work;
        return work;
    }

    SceneObject CreateColoredArea(string name, Task.Area area)
    {
        var ground = QenSprite.CreateSpriteFromCollection(name, Object, area.rect.Size, "ButtonIconCollection", "square16x16", isCollider3d: true);
        ground.Color = area.bgColor;
        ground.Object.LocalPosition = new(0, area.rect.Y - area.rect.Height / 2, WorkAreaDepth);
        ground.Object.Add<ItemAnim>();
        return ground.Object;
    }

    SceneObject CreateTitleArea(Task.Area area, Color ground)
    {
        bool isSubtitle = currentTask is { isAnimatedStory: true } && !IsSystemLesson;
        if (isSubtitle && area.fontColor == Color.Clear) area.fontColor = Color.White;
        string linkColor = area.selectedItemsFontColor == Color.Clear ? "" : ColorUtils.ColorToHex(area.selectedItemsFontColor);
        if (sTitle == "") sTitle = " ";
        if (!isSubtitle && !IsSystemLesson)
            AreaPlan.KeepClearOfTopBar(area, hasTwoRows: !AppConfig.naviBarTransparent && currentTask is { isAnswerItemsHidden: false });

        oHeaderArea = CreateUnseenArea("bubbleArea ", area, area.rect.Width - 2 * area.itemsSpacing.X, TitleAreaDepth);
        bubleAreaSize = TaskUtils.GetAreaSize(oHeaderArea);
        titleBubbleScript = BubbleUI_Script.Create(sTitle, bubleAreaSize, "BubbleUI", oHeaderArea,
            padding: new Vector4(padding, padding, padding, padding / 3),
            spriteResurcePath: area.bgShape == "round" && !isSubtitle ? "Textures/white_bubble" : "Textures/primitiv_9s_white",
            bgColor: ground, textColor: area.fontColor, textShadowColor: isSubtitle ? defaultBlackColor : new(0, 0, 0, 0.15f),
            textAlignment: TaskUtils.Anchor.UpperCenter, linkColorStr: linkColor);
        titleBubbleScript.IsCanvas = true;
        if (!isSubtitle) titleBubbleScript.BreakEvenly();
        return oHeaderArea;
    }

    /// <summary>The picture lies behind all that the screen puts into the area, and before the task's background.</summary>
    static void AddAreaPicture(Task.Area area, int index, Picture picture, Vec2 pictureSize)
    {
        var room = TaskUtils.GetAreaSize(area.oArea!);
        var size = AreaPlan.PictureSize(pictureSize, room, GetFitFromString(area.areaImageFit));
        var sprite = QenSprite.CreateSpriteFromTexture($"Area{index}_BgImage", new SceneObject("AreaImagesContainer", area.oArea), size, picture);
        sprite.Color = area.bgColor.Or(Color.White);
        sprite.Object.LocalPosition = TaskUtils.PositionFromAnchor(area.areaImageAnchor, room, size);
        sprite.Object.Position = sprite.Object.Position.WithZ(-1 - 0.1f * index);
        area.areaImage = sprite;
    }

    /// <summary>Fills the title bubble anew, narrower where the text would run under the Bible icon.</summary>
    public void TitleBubbleWidthUpdate(string text)
    {
        var size = FixBubbleWidthByBibleIcon(bubleAreaSize);
        if (size == bubleAreaSize || !titleBubbleScript) return;
        bubleAreaSize = size;
        titleBubbleScript.BubbleAllUpdate(text, "", size);
    }

    Vec2 FixBubbleWidthByBibleIcon(Vec2 size)
    {
        if (!BibleHintPanel.IsInstance || !titleBubbleScript || titleBubbleScript.TitleTextMesh is not { } title) return size;
        // The rectangle's place is the middle of the icon's left edge.
        var icon = BibleHintPanel.Instance.GetBibleIconLeftEdgePos();
        // The icon is tilted, so its corners reach beyond the rectangle.
        float free = icon.X - padding, reach = (icon.Height + title.fontSize) / 2 + padding;
        bool isCovered = Enumerable.Range(0, title.GetParsedText().Length).Select(i => title.gameObj.Parent!.ToWorld(title.GetCharPosition(i)))
            .Any(letter => letter.X + title.fontSize / 2 > free && Math.Abs(letter.Y - icon.Y) < reach);
        return isCovered && free > 0 ? size.WithX(Math.Min(size.X, 2 * (free + padding))) : size;
    }
}
