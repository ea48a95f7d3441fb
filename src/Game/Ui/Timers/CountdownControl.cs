/*
 * Shows a number on a disc inside a ring that fills up. CreateTemplate builds the parts and has to
 * run before CoundownUpdate, as CreateObj ensures. There is no clock here: the caller's steps set
 * the pace.
 */
namespace Quendrix;

/// <summary>A large number in a ring that counts down, one for each time the ring is full.</summary>
public class CountdownControl : Behaviour
{
    const float Radius = 90, RingWidth = 16;

    IQenText titleText = null!;
    MeshVisual ring = null!;
    int count;

    public static CountdownControl CreateObj(string name, SceneObject? parentTrf, int timeCount)
    {
        var countdown = new SceneObject(name, parentTrf).Add<CountdownControl>();
        countdown.CreateTemplate(timeCount);
        return countdown;
    }

    public void CreateTemplate(int timeCount)
    {
        count = timeCount;
        MeshVisual.Create("ground", Object, Mesh.Disc(Radius)).Color = new(1, 1, 1, 0.85f);
        ring = MeshVisual.Create("overlay", Object, Mesh.Ring(Radius, Radius - RingWidth));
        ring.Color = ColorUtils.quendrixColors[QuendrixController.QuendrixColors.Blue];
        ring.Object.LocalPosition = new(0, 0, -0.5f);
        ring.Fill = 0;
        titleText = UTextCreate.CreateUiTextGO(Object, "titleText");
        titleText.Init(new Vec2(Radius, Radius) * 1.2f, 81, Color.Black, count.ToString(), TextAlignment.MiddleCenter, new(0.5f, 0.5f));
    }

    /// <summary>Advances the countdown by a fraction of the ring.</summary>
    public void CoundownUpdate(float timeStep)
    {
        // Checked before the step is added, so a full ring stays visible until the next call. With
        // steps of 0.25, the fourth call fills it; the fifth empties it, lowers the number and
        // leaves 0.25.
        if (ring.Fill >= 1)
        {
            ring.Fill = 0;
            titleText.text = (--count).ToString();
        }
        ring.Fill += timeStep;
    }
}
