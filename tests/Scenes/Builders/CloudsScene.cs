/*
 * Shows the same four animals as clouds, as round cards at different angles, and on a ring that
 * keeps turning. Show builds the three groups from top to bottom. On the ring, each cloud hangs on
 * a CarouselItem with a Turn sequence of its own; nothing steers them together, and they stay
 * spaced because all wait and step alike.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Answers as clouds, as round cards with two faces, and on a carousel that turns.</summary>
public sealed class CloudsScene : UiScene
{
    static readonly string[] names = ["Donkey", "Lion", "Two very fast rabbits", "Sheep"],
        files = ["Animals/donkey", "Animals/lion", "Animals/rabbit", "Animals/sheep"];

    protected override void Show(SceneObject root)
    {
        var pictures = files.Select(file => Assets.Picture("Lessons/" + file)!).ToArray();
        Caption(root, "Clouds: with a picture, chosen, words alone, faint", new(0, 455));
        // The null leaves the third cloud without a picture, which gives the sample with words
        // alone.
        var clouds = TaskUtils.CreateCloudsObjs(root, names, names, [pictures[0], pictures[1], null, pictures[3]]);
        for (int i = 0; i < clouds.Length; i++)
        {
            clouds[i].Object.LocalScale = new(0.72f, 0.72f, 1);
            clouds[i].Object.LocalPosition = new(-198 + 132 * i, 355, -5);
        }
        clouds[1].EffectOnSelect(true);
        clouds[3].SetColorEffect(Color.White.WithAlpha(0.5f));

        Caption(root, "Round pictures: turning over", new(0, 260));
        var area = new SceneObject("area", root) { LocalPosition = new(0, 135, 0) };
        area.Add<BoxCollider>().Size = new(520, 220);
        // Four pictures and the first three again make seven, so the list of backs below must hold
        // seven too.
        var round = TaskUtils.CreateCircleSpriteInArea(Templates.Load("Tasks/Common/prefCircleItem")!, new(150, 150), [.. pictures, .. pictures[..3]],
            [.. Enumerable.Repeat(Assets.Picture("Thumbnails/tn_memorize")!, 7)], area, 4, 0, new(6, 6));
        // Angles run from 0 to 150 degrees. From the fifth card on (100) they are past 90, so the
        // other face is seen.
        for (int i = 0; i < round.Length; i++) round[i].LocalEulerAngles = new(0, 25 * i, 0);
        // One chosen card from each side: 25 degrees and 150 degrees.
        foreach (int chosen in (int[])[1, 6]) round[chosen].Get<CircleSprite>()!.SelectEffect(true);

        Caption(root, "Carousel", new(0, -30));
        var ring = new CarouselRing(new(0, -280), new(180, 60), Shift: 90, StepAngle: 60, Speed: 40, ScaleLoss: 0.6f,
            ColorLoss: 0.5f, IsColorEffect: true);
        // Six clouds, since six steps of 60 degrees close the ring.
        var items = TaskUtils.CreateCarouselClouds(root, [.. names, .. names[..2]], [.. pictures, .. pictures[..2]], itemHeight: 130);
        for (int i = 0; i < items.Length; i++)
        {
            var place = new SceneObject($"place{i}", root) { LocalPosition = new(0, 0, -100) }.Add<CarouselItem>();
            items[i].Object.SetParent(place.Object, keepWorld: false);
            place.ItemInit(items[i]);
            // The angle has to be set before Turn starts, as Turn counts on from it.
            place.setCircleMotion(60 * i, ring);
            place.StartSequence(Turn(place));
        }

        static IEnumerator<Wait> Turn(CarouselItem place)
        {
            while (true)
            {
                yield return Wait.Seconds(1);
                place.RunAnimToAngle(place.Angle + 60);
                // Waits for the motion to end, so that the next step starts from the angle reached
                // and not from one on the way.
                yield return Wait.Until(() => !place.animToCircle);
            }
        }
    }
}
