/*
 * Puts crystals, incoming items and particle emitters on one screen, each group in a row that a
 * loop lays out. Most samples differ by the loop's index, which picks the state, the effect or the
 * preset. The rest, falling particles, flying stars and the waiting indicator, start at the end
 * and share the screen with the rows.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Crystals to touch, stars, and the effects with which items come in.</summary>
public sealed class EffectsScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        Caption(root, "Crystals: shown, not yet to be had, blinking; touch them", new(0, 455));
        for (int i = 0; i < 6; i++)
        {
            var crystal = TaskUtils.CreateCrystalObj(root, isRandom: true);
            crystal.Object.Name = $"almaz_{i}";
            crystal.Object.LocalPosition = new(-225 + 90 * i, 395, 0);
            // The last crystal gets blinking times of its own; the second is shown darkened
            // instead of being made visible.
            if (i == 5) (crystal.blinking_delay, crystal.blinking_time) = (1, 10);
            if (i == 1) crystal.SetVisibleDarkened(true);
            else crystal.isVisible = true;
        }

        Caption(root, "How items come in: seven effects", new(0, 330));
        for (int i = 0; i < 7; i++)
        {
            // Built at y = -460 and sent to 265 by the tween below, so each item has the height of
            // the screen to cross. The index doubles as the number of the effect, 0 to 6.
            var item = TaskUtils.CreatePanel(root, new(-225 + 75 * i, -460, -1), new(66, 66), 0.6f, QuendrixColors.Cyan).Object;
            TaskUtils.CreateSpriteFromCollection("star", item, new(40, 40), "ButtonIconCollection", "starIcon").Object.LocalPosition = new(0, 0, -1);
            item.Add<ItemAnim>().TweenEffect(new(-225 + 75 * i, 265, -1), i, 1.5f, Apearence: true);
        }

        string[] presets = ["pointer", "splash", "stars", "smoke"];
        for (int i = 0; i < presets.Length; i++)
        {
            Vec2 place = new(-200 + 133 * i, 90);
            Caption(root, presets[i], place - new Vec2(0, 95), 120);
            var emitter = CustomParticles.CreateInstance(root, i == 3 ? "Textures/Particle_smoke" : "Textures/star");
            emitter.Object.LocalPosition = place;
            // The last case catches index 3, the one that was given the smoke picture above. A new
            // preset needs a name in the list and a case here, or it falls to smoke.
            Action preset = i switch
            {
                0 => emitter.PresetPointer,
                1 => emitter.PresetSeaBattle,
                2 => emitter.PresetFlyStars,
                _ => emitter.PresetSmoke,
            };
            preset();
            emitter.Play();
        }
        var falling = CustomParticles.CreateInstance(root);
        falling.Object.LocalPosition = new(0, -180, 0);
        falling.Play();
        // The order within this line matters: the controller is added before the argument is
        // worked out, so Get finds it there.
        root.Add<QuendrixController>().StartSequence(root.Get<QuendrixController>()!.EffectStarsFlyCo(root));
        ShowWaitingIndicator();
    }
}
