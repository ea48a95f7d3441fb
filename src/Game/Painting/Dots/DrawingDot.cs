using Quendrix.TaskScripts.Common;
using static Quendrix.QuendrixController;

namespace Quendrix.Painting;

/// <summary>A numbered dot, and the line that leaves it. Both lie in the space of their picture, so they follow its zoom.</summary>
public sealed class DrawingDot : Behaviour
{
    const float Side = 40, LineWidth = 9, PulseScale = 1.45f, Seconds = 0.3f, RestZ = -2, RaisedZ = -4;

    static readonly Color waiting = ColorUtils.CreamLight, calling = ColorUtils.SunYellow, joined = Color.Parse("A8D88A");

    Sprite face = null!;
    SceneObject dot = null!;
    Line line = null!;
    bool isShown = true, isPingPong;

    public bool IsShown => isShown;
    public bool PingPong => isPingPong;

    /// <summary>The dot's place in its picture.</summary>
    public Vec2 Place => Object.LocalPosition;

    public static DrawingDot Create(SceneObject parent, string name, int number, Vec2 place, Color color)
    {
        var made = new SceneObject(name, parent) { LocalPosition = new(place.X, place.Y, RestZ) }.Add<DrawingDot>();
        made.line = Line.Create("line", parent, [], LineWidth, color);
        made.line.RoundCaps = true;
        var rim = Sprite.Create("dot", made.Object, DrawPanelTemplate.Art, "disc");
        (rim.Size, rim.Color, made.dot) = (new(Side, Side), color, rim.Object);
        made.face = Sprite.Create("face", rim.Object, DrawPanelTemplate.Art, "disc");
        made.face.Size = new(Side - 7, Side - 7);
        UTextCreate.CreateFitted(rim.Object, "number", $"{number}", new(Side - 9, Side - 9), new(0, 0, -0.01f), 24, ColorUtils.Ink);
        return made;
    }

    /// <param name="pulses">The dot pulses, since it is the next one to touch.</param>
    public void SetLook(bool isJoined, bool pulses)
    {
        face.Color = pulses ? calling : isJoined ? joined : waiting;
        if (pulses == isPingPong) return;
        isPingPong = pulses;
        Object.LocalPosition = Object.LocalPosition.WithZ(pulses ? RaisedZ : RestZ);
        dot.KillTweens();
        dot.LocalScale = Vec3.One;
        if (pulses) dot.ScaleTo(PulseScale, Seconds).Repeat(Loop.ThereAndBack);
    }

    public void ShowPoint(bool show, bool atOnce)
    {
        if (show == isShown) return;
        isShown = show;
        if (show) Object.ScaleTo(Vec3.One, atOnce ? 0 : Seconds).Ease(Ease.OutElastic);
        else Object.ScaleTo(nearZeroVector, atOnce ? 0 : 0.2f);
        if (show && !atOnce) soundControl?.PlayNewAudioOnce(soundControl.bubbleApear);
    }

    /// <summary>Draws the line to a place in the picture; null takes it away.</summary>
    public void LineTo(Vec2? end) => line.Points = end is { } to ? [Place, to] : [];
}
