/*
 * Builds several wheels and writes the entry selected on a wheel into one shared caption. The
 * local Wheel makes a wheel, and its caller then puts texts on it; the animal ring is made apart,
 * since its points are sprites and its entries are looked up in animals instead of Labels. Buttons
 * drive the wheel of ages from code. MakeFlags prepares the flags before the points that name them
 * are created.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Wheels that lie and that stand, with 4 to 18 points, with texts and with animals. Drag them, tap on them, turn the mouse wheel.</summary>
public sealed class WheelScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        var said = Caption(root, "Turn a wheel", new(0, 448), ScreenWidth - 40, 26);
        var brown = ColorUtils.quendrixColors[QuendrixColors.TextDefault];

        // Ten labels are given for eight points, so there are more entries than places.
        Wheel("languages", new(0, 352), new(470, 52, 470), 0, "LineMeter1", true)
            .CreatePointsW(8,
                ["English", "Русский", "Deutsch", "Español", "Українська", "Français", "Česky", "Português do Brasil", "Türkçe", "हिन्दी"],
                brown, 34, imagesNames: MakeFlags("gb", "ru", "de", "es", "ua", "fr", "cs", "pt", "tr", "hi"));

        int[] counts = [4, 5, 7, 8];
        // The slice gives as many letters as there are points, ABCD for 4; a count above 8 would
        // throw. The tilt alternates between 90 and -90.
        for (int i = 0; i < counts.Length; i++)
            Wheel("letters" + counts[i], new((i - 1.5f) * 125, 186), new(190, 48, 190), i % 2 == 0 ? 90 : -90, "LineMeter")
                .CreatePointsW(counts[i], "ABCDEFGH"[..counts[i]], Color.White, 46);

        var ages = Wheel("ages", new(-130, -70), new(290, 80, 290), 90, "LineMeter3", true);
        ages.CreatePointsW(14, [.. Enumerable.Range(1, 50).Select(age => age.ToString())], brown, 40, pointZoomFactor: 1.5f, isClickablePoint: true);

        Button("→ 12", 30, () => ages.SetPoint("12"));
        Button("+ 1", -55, ages.NextPoint);
        Button("Show me", -140, () => ages.StartSequence(ages.ShowHandHelper()));

        string[] animals = ["sheep", "lion", "elephant", "giraffe", "camel", "donkey", "dove", "fish", "ox", "rabbit"];
        // items must keep the order of animals, because the selected entry is used as an index
        // into the names.
        var items = animals.Select(QenItemBase (name) =>
            QenSprite.CreateSpriteFromTexture(name, root, new(0, 150), "Lessons/Animals/" + name, isCollider3d: true)).ToArray();
        float size = Math.Min(0.8f * ScreenWidth, 560);
        var ring = WheelAiming.CreateNewInstance("animals", root, new(size, 75, size));
        ring.Object.LocalPosition = new(0, -395, -100);
        ring.Object.LocalEulerAngles = new(-14, 0, 0);
        ring.OnSelectedItem = entry => said.text = animals[entry];
        ring.CreatePointsObjW(8, items, flatMode: true, isFadeEffect: true);

        WheelAiming Wheel(string name, Vec2 at, Vec3 size, float tilt, string cover, bool hasArrows = false)
        {
            var wheel = WheelAiming.CreateNewInstance(name, root, size, new(0, 0, tilt), hasArrows, Assets.Picture("Materials/" + cover));
            wheel.Object.LocalPosition = at;
            wheel.OnSelectedItem = entry => said.text = wheel.Labels[entry];
            return wheel;
        }

        void Button(string caption, float y, Action press) =>
            ButtonS_UI.CreateButtonS(root, new(130, y, 0), ButtonTypes.NoIcon, new(200, 64), ButtonColors.Green, caption)
                .SubscribeOnButtonClick((string _) => press());
    }
    /// <summary>Every other one is still missing.</summary>
    static string[] MakeFlags(params string[] languages)
    {
        Color[] colors = [Color.Parse("3BABA9"), Color.Parse("FFF3DF"), Color.Parse("E4574C"), Color.Parse("FFD23F"), Color.Parse("3E8FC7")];
        // Each language gets a file name, but only those at even positions get a file written, so
        // gb has one and ru gets none here.
        for (int i = 0; i < languages.Length; i++)
        {
            Localization.htFlagsFileNames[languages[i]] = $"flag-{languages[i]}.png";
            if (i % 2 == 1) continue;
            var flag = new Texture(60, 40);
            // p counts the 60 by 40 pixels row by row, and p % 60 / 20 is the stripe, 0 to 2. For
            // i = 8 the stripes take colours 3, 4 and 0.
            for (int p = 0; p < 2400; p++) flag.SetPixel(p % 60, p / 60, colors[(p % 60 / 20 + i) % colors.Length]);
            Storage.WriteBytes(Storage.GetLanguagesFlagsPath() + $"flag-{languages[i]}.png", flag.ToPng());
        }
        return languages;
    }
}
