namespace Quendrix;

/// <summary>
/// A switch with a knob that is tapped or dragged. Until it was moved for the first time the knob may stand in the middle.
/// </summary>
public class ToggleS : QuendrixController
{
    public enum States { Off = -1, Unknown = 0, On = 1 }

    /// <summary>The knob doesn't follow a finger that moved less, in units.</summary>
    const float Still = 3;

    static readonly Vec2 usualSize = new(80, 40);

    readonly Color[] stateColors =
    [
        ColorUtils.quendrixColors[QuendrixColors.Red], ColorUtils.quendrixColors[QuendrixColors.ColdGray],
        ColorUtils.quendrixColors[QuendrixColors.Blue],
    ];

    Sprite track = null!, knob = null!;
    Action? onToggling;
    Action<int>? onTogglingId;
    float duration = 0.3f;
    bool isDragged, isTap;
    Vec2 dragStart, fromPointer;

    public new int Id { get; set; } = -1;
    public States State { get; private set; }
    public Vec2 Size { get; private set; }
    public SceneObject Knob => knob.Object;
    public Color StateColor => stateColors[(int)State + 1];

    /// <summary>Seconds that the knob takes from one end to the other.</summary>
    public float TogglingDuration { set => duration = Math.Abs(value); }

    /// <summary>How far the knob's middle gets from the switch's.</summary>
    float Reach => (Size.X - Size.Y) / 2;

    public static ToggleS Create(SceneObject? parent) => Create(parent, Vec3.Zero, Vec2.Zero);

    public static ToggleS Create(SceneObject? parent, Vec3 lPos, Vec2 size, States state = States.Unknown)
    {
        var toggle = new SceneObject("ToggleObject", parent) { LocalPosition = lPos }.Add<ToggleS>();
        toggle.Build(size == Vec2.Zero ? usualSize : size);
        toggle.SetState(state, 0, NoCallback: true);
        return toggle;
    }

    public void SubscribeOnToggling(Action action) => onToggling = action;
    public void SubscribeOnToggling(Action<int> action) => onTogglingId = action;

    /// <summary>Sets the colours; omitted ones stay as they are.</summary>
    public void DefineColors(Color offColor, Color onColor, Color unknownColor = default, Color knobColor = default)
    {
        (stateColors[0], stateColors[2]) = (offColor, onColor);
        if (unknownColor != default) stateColors[1] = unknownColor;
        track.KillTweens();
        track.Color = StateColor;
        if (knobColor != default) knob.Color = knobColor;
    }

    /// <summary>Moves the knob; listeners are called when it has arrived.</summary>
    public void SetState(States newState, float dur = -1, Action? callback = null, bool NoCallback = false)
    {
        if (newState == State) return;
        State = newState;
        if (dur < 0) dur = duration;
        Knob.KillTweens();
        Knob.MoveLocallyTo(Axis.X, Reach * (int)newState, dur).Then(() =>
        {
            if (NoCallback) return;
            callback?.Invoke();
            onToggling?.Invoke();
            onTogglingId?.Invoke(Id);
        });
        track.ColorTo(StateColor, dur);
        ButtonSounds.PlayPress();
    }

    void Build(Vec2 size)
    {
        Size = size;
        track = UiSprites.CreateRounded("ToggleBG", Object, "button2", size, StateColor);
        track.FlipY = true;
        track.Object.Add<BoxCollider2D>().Size = size;
        knob = UiSprites.CreateRounded("Knob", track.Object, "circleR40", new Vec2(size.Y, size.Y) * 0.86f,
            ColorUtils.quendrixColors[QuendrixColors.ShadeWhite]);
        Knob.LocalPosition = new(0, 0, -1);
        Knob.Add<BoxCollider>().Size = new(1.5f * size.Y, size.Y, 0.1f);
    }

    protected override void OnFrame()
    {
        Vec2 pointer = Camera.Main.ToWorld(InputS.mousePosition);
        if (InputS.GetMouseButtonDown(0))
        {
            isDragged = isTap = InputS.ObjectUnderPointer == Knob;
            dragStart = pointer;
            fromPointer = (Vec2)Knob.Position - pointer;
        }
        if (!isDragged) return;
        isTap &= Vec2.Distance(pointer, dragStart) < TapFilter.TapWay && !InputS.WasCancelled;
        if (InputS.GetMouseButtonUp(0)) LetGo(pointer);
        else Drag(pointer);
    }

    void Drag(Vec2 pointer)
    {
        if (Vec2.Distance(pointer, dragStart) < Still) return;
        Knob.Position = Knob.Position.WithX(pointer.X + fromPointer.X);
        var x = Knob.LocalPosition.X;
        if (Math.Abs(x) <= Reach) return;
        Knob.LocalPosition = Knob.LocalPosition.WithX(MathF.CopySign(Reach, x));
        SetState(x > 0 ? States.On : States.Off, 0);
    }

    void LetGo(Vec2 pointer)
    {
        isDragged = false;
        var x = Knob.LocalPosition.X;
        var next = State switch
        {
            States.Unknown when isTap => pointer.X > Object.Position.X ? States.On : States.Off,
            States.Unknown => State,
            // The knob has to leave its end by a good part of its size.
            _ => isTap || x * (int)State < Reach - 0.3f * Size.Y ? (States)(-(int)State) : State,
        };
        var seconds = duration * Math.Abs(Reach * (int)next - x) / (2 * Reach);
        if (next != State) SetState(next, seconds);
        else Knob.MoveLocallyTo(Axis.X, Reach * (int)next, seconds);
    }
}
