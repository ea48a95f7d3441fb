using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>The classic thumbnail: a blue frame, a lock at its lower edge, and a shadow while it is not selected.</summary>
public sealed class TaskThumbnailController : TaskThumbnailControllerBase
{
    public const string TemplatePath = "Prefabs/Tasks/Common/prefTumbNail";
    const string Lock = "icon-lock", GoldStar = "icon-star-gold", GrayStar = "icon-star-gray";

    static readonly Color darkened = new(0.5f, 0.5f, 0.5f, 0.6f);

    Sprite slSprs = null!, statusSpr = null!, shadowSpr = null!;

    [ModuleInitializer]
    internal static void RegisterTemplate() => Templates.Register(TemplatePath, () =>
    {
        var cards = TaskUtils.FindCollection("")!;
        var frame = Sprite.Create("prefTumbNail", null, cards, "thumbBorder");
        var shadow = Sprite.Create("shadow", frame.Object, UiSprites.Icons, "panelCircle");
        frame.Borders = shadow.Borders = Borders.All(0.5f);
        frame.Anchor = shadow.Anchor = Anchor.UpperCenter;
        shadow.Scale = new(0.8f, 0.8f);
        shadow.Alpha = 0;
        shadow.Object.LocalPosition = new(0, 0, -2);
        Sprite.Create("status", frame.Object, cards, Lock).Size = new(56, 56);
        return frame.Object;
    });

    protected override void SetExtenObjs()
    {
        slSprs = Object.Get<Sprite>()!;
        statusSpr = Object.Find("status")!.Get<Sprite>()!;
        shadowSpr = Object.Find("shadow")!.Get<Sprite>()!;
        slSprs.Color = Color.Parse("7AC3D5");
    }

    public override void SetItem(Vec2 sizeImg, bool isVisible)
    {
        statusSpr.Object.LocalPosition = new(0, -sizeImg.Y, -3);
        shadowSpr.Stretch(sizeImg);
        statusSpr.Enabled = isVisible;
        statusSpr.SpriteName = isVisible ? Lock : GoldStar;
    }

    public override void SetActiveObjs(bool value) => statusSpr.Object.Active = value;

    public override void SetColorEffect(Color color)
    {
        slSprs.Color = statusSpr.Color = color;
        if (titleTextMesh is not null) titleTextMesh.color = titleTextMesh.color.WithAlpha(color.A);
        if (icon) icon.Color = color;
    }

    public override void SetDarkenedEffect(bool enable)
    {
        shadowSpr.Color = enable ? darkened : Color.White.WithAlpha(0);
        statusSpr.Color = enable ? darkened : Color.White;
    }

    public override void LockEffect()
    {
        statusSpr.Object.CompleteTweens();
        statusSpr.Object.PunchScale(new(0.5f, 0.5f, 0.5f), 0.5f);
    }

    /// <summary>Only the lock is shown, but the hidden sprite keeps the status too.</summary>
    public override void SetStatus(DoneStatus doneStatus)
    {
        statusSpr.Object.Active = doneStatus == DoneStatus.Locked;
        statusSpr.SpriteName = doneStatus switch { DoneStatus.Locked => Lock, DoneStatus.Done => GoldStar, _ => GrayStar };
        SetGrayScale(doneStatus == DoneStatus.Locked);
    }

    public override DoneStatus GetStatus() => statusSpr.SpriteName switch
    {
        Lock => DoneStatus.Locked,
        GrayStar => DoneStatus.Viewed,
        GoldStar => DoneStatus.Done,
        _ => DoneStatus.Open,
    };
}
