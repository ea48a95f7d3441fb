using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Rings that count and wait, crystals to touch, stars, and the effects with which items come in.</summary>
public sealed class EffectsScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        Caption(root, "Rings: locked for a while, progress, time, waiting", new(0, 455));
        ButtonS_UI.CreateButtonS(root, new(-210, 380, 0), ButtonTypes.Forward, new Vec2(90, 90)).AttachTimer().SetCircleTimer(4);
        ButtonS_UI.CreateButtonS(root, new(-100, 380, 0), ButtonTypes.Music, new Vec2(90, 90)).AttachTimer(color: QuendrixColors.Yellow).UpdateProgress(70);
        var time = ButtonS_UI.CreateButtonS(root, new(10, 380, 0), ButtonTypes.NoIcon, new Vec2(90, 90), ButtonColors.Brown).AttachTimer();
        time.SetShowMode(false, true);
        time.SetStartTime("01:30", 5, "#FFFFFF");
        SimpleTimer.CreateInstance(new SceneObject("waiting", root) { LocalPosition = new(120, 380, 0) });
        var countdown = CountdownControl.CreateObj("countdown", root, 3);
        countdown.Object.LocalPosition = new(215, 380, 0);
        countdown.Object.LocalScale = new(0.5f, 0.5f, 1);
        countdown.CoundownUpdate(0.3f);

        for (int i = 0; i < 4; i++)
        {
            var icon = QenSprite.CreateSpriteFromTexture("icon", root, new(90, 90), "Thumbnails/tn_slideshow", isCollider3d: true);
            icon.Object.LocalPosition = new(-210 + 105 * (i < 2 ? i : i + 1), 270, 0);
            var progress = new SceneObject("progress", icon.Object) { LocalPosition = new(0, 0, -1) }.Add<RadialProgress>();
            if (i == 0) progress.SetStartProgress();
            else progress.UpdateProgress(25 * i);
        }
        ShowWaitingIndicator();

        Caption(root, "Crystals: shown, not yet to be had, blinking; touch them", new(0, 205));
        for (int i = 0; i < 6; i++)
        {
            var crystal = TaskUtils.CreateCrystalObj(root, isRandom: true);
            crystal.Object.Name = $"almaz_{i}";
            crystal.Object.LocalPosition = new(-225 + 90 * i, 150, 0);
            if (i == 5) (crystal.blinking_delay, crystal.blinking_time) = (1, 10);
            if (i == 1) crystal.SetVisibleDarkened(true);
            else crystal.isVisible = true;
        }

        Caption(root, "How items come in: seven effects", new(0, 95));
        for (int i = 0; i < 7; i++)
        {
            var item = TaskUtils.CreatePanel(root, new(-225 + 75 * i, -460, -1), new(66, 66), 0.6f, QuendrixColors.Cyan).Object;
            TaskUtils.CreateSpriteFromCollection("star", item, new(40, 40), "ButtonIconCollection", "starIcon").Object.LocalPosition = new(0, 0, -1);
            item.Add<ItemAnim>().TweenEffect(new(-225 + 75 * i, 40, -1), i, 1.5f, Apearence: true);
        }

        string[] presets = ["pointer", "splash", "stars", "smoke"];
        for (int i = 0; i < presets.Length; i++)
        {
            Vec2 place = new(-200 + 133 * i, -130);
            Caption(root, presets[i], place - new Vec2(0, 95), 120);
            var emitter = CustomParticles.CreateInstance(root, i == 3 ? "Textures/Particle_smoke" : "Textures/star");
            emitter.Object.LocalPosition = place;
            Action preset = i switch { 0 => emitter.PresetPointer, 1 => emitter.PresetSeaBattle, 2 => emitter.PresetFlyStars, _ => emitter.PresetSmoke };
            preset();
            emitter.Play();
        }
        var falling = CustomParticles.CreateInstance(root);
        falling.Object.LocalPosition = new(0, -300, 0);
        falling.Play();
        root.Add<QuendrixController>().StartSequence(root.Get<QuendrixController>()!.EffectStarsFlyCo(root));
    }
}
