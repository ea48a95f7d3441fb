using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>
/// An envelope that swallows a picture again and again while it is being sent, and flies off with it at the end. The box
/// collider of its parent is the area that it crosses.
/// </summary>
public class Envelope : Behaviour
{
    const float FlapSeconds = 0.2f;

    SceneObject back = null!, front = null!, flap = null!;
    SceneObject? picture;
    Visual? drawing;
    Vec2 size;
    Vec3 above, inside, resting, away;
    Sequence? filling;
    Action? onEnd;

    [ModuleInitializer]
    internal static void RegisterTemplate() => Templates.Register("Templates/Common/Envelope", () =>
    {
        var envelope = new SceneObject("Envelope");
        // The picture goes between the back and the front.
        foreach (var (name, z) in (ReadOnlySpan<(string, float)>)[("env_back", 0), ("env_front", -1), ("env_ang", -1.5f)])
            Sprite.Create(name, envelope, Assets.Picture("Textures/" + name)).Object.LocalPosition = new(0, 0, z);
        envelope.Add<Envelope>();
        return envelope;
    });

    /// <summary>While true, the animation of the picture sliding in repeats.</summary>
    public bool IsAnim { get; private set; }

    public SceneObject Transf => Object;

    public Vec2 Size
    {
        get => size;
        set
        {
            size = value;
            foreach (var part in (SceneObject[])[back, front, flap]) part.Get<Sprite>()!.Size = value;
            HangFlap();
        }
    }

    public static Envelope CreateInstance(string? Name, SceneObject? parentTrf)
    {
        var o = Templates.Instantiate("Templates/Common/Envelope", parentTrf)!;
        if (Name is not null) o.Name = Name;
        return o.Get<Envelope>()!;
    }

    protected override void OnCreate()
    {
        (back, front, flap) = (Object.Find("env_back")!, Object.Find("env_front")!, Object.Find("env_ang")!);
        size = back.Get<Sprite>()!.Size;
        flap.Get<Sprite>()!.Anchor = Anchor.UpperCenter;
        HangFlap();
        Open();
    }

    protected override void OnDestroy() => IsAnim = false;

    void HangFlap() => flap.LocalPosition = flap.LocalPosition.WithY(size.Y / 2);

    public void Open() => flap.Active = false;

    /// <summary>Closes the flap.</summary>
    public void Close()
    {
        if (flap.Active) return;
        flap.Active = true;
        flap.LocalScale = new(1, 0, 1);
        flap.ScaleTo(Vec3.One, FlapSeconds);
    }

    /// <param name="size">Of the picture, in its own units.</param>
    public void SetImage(SceneObject imageObjForShare, Vec2 size)
    {
        picture = imageObjForShare;
        drawing = picture.GetBelow<Visual>(inactiveToo: true);
        picture.SetParent(Object, keepWorld: false);
        float scale = 0.9f * Size.X / size.X, half = size.Y * scale / 2;
        picture.LocalScale *= scale;
        above = new(0, half, -0.5f);
        inside = new(0, 0.13f * Size.Y - half, -0.5f);
        resting = Object.LocalPosition;
        float width = Object.Parent?.Get<BoxCollider>()?.Size.X ?? QuendrixController.ScreenWidth;
        away = new(width / 2 - 0.4f * QuendrixController.padding, 0, resting.Z);
        picture.LocalPosition = above;
        if (drawing) drawing.Enabled = false;

        // A mask keeps a tall picture from showing below the envelope.
        TaskUtils.DestroyTrf(Object.Find("bottom"));
        TaskUtils.CreateSPR2DMask("bottom", Object, Size * 2, new(0, -Size.Y / 2, -0.4f), 0.5f, TaskUtils.Anchor.UpperCenter);
    }

    public void StartAnimation()
    {
        IsAnim = true;
        filling?.Stop();
        filling = StartSequence(Fill());
    }

    /// <summary>Stops repeating after the current round.</summary>
    public void StopAnimation() => IsAnim = false;

    /// <summary>Lets the envelope fly off, to show that the picture was sent.</summary>
    public Envelope FinishAnimation()
    {
        IsAnim = true;
        filling?.Stop();
        Object.KillTweens();
        StartSequence(Send());
        return this;
    }

    /// <summary>Called once, when the envelope has flown off.</summary>
    public void OnEnd(Action callback) => onEnd += callback;

    IEnumerator<Wait> Fill()
    {
        Fade(0, 0.1f);
        yield return Wait.Seconds(0.3);
        if (drawing) drawing.Enabled = true;
        while (IsAnim)
        {
            Fade(1, 0.3f);
            yield return Wait.Seconds(0.8);
            picture?.MoveLocallyTo(inside, 1);
            yield return Wait.Seconds(1.5);
            Close();
            // The picture fades, so that it doesn't show beside the flap.
            Fade(0, FlapSeconds);
            yield return Wait.Seconds(0.75);
            Object.PunchRotation(new(0, 0, 15), 1);
            yield return Wait.Seconds(1.25);
            Open();
            if (picture) picture.LocalPosition = above;
            Rest();
            yield return Wait.Seconds(0.1);
        }
    }

    IEnumerator<Wait> Send()
    {
        if (drawing) drawing.Enabled = false;
        Close();
        Rest();
        yield return Wait.Seconds(0.3);
        Object.MoveLocallyTo(away, 0.6f);
        Object.ScaleTo(0.02f, 0.6f);
        Object.TurnLocallyTo(new(0, 0, 90), 0.6f);
        yield return Wait.Seconds(2);
        var told = onEnd;
        onEnd = null;
        told?.Invoke();
    }

    void Rest()
    {
        Object.LocalRotation = Rotation.None;
        Object.LocalPosition = resting;
        Object.ScaleTo(1, 0.05f);
    }

    void Fade(float alpha, float seconds)
    {
        if (drawing) drawing.FadeTo(alpha, seconds);
    }
}
