using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts.ChooseAnswerDrop;

/// <summary>An answer to drag onto the picture: a card with its text and picture, or a picture alone.</summary>
public sealed class DropScript : ItemAnim
{
    const float HeldDepth = -50, HeldScale = 1.25f, PicturePadding = 1.12f;
    const int ScaleSteps = 5;

    BoxCollider2D box = null!;

    public Vec2 Size => box.Size;

    /// <param name="room">What a card may take at most.</param>
    public static DropScript CreateCard(SceneObject parent, int number, string text, Picture? picture, Vec2 room, Color ground, Color ink)
    {
        var bubble = Create(parent, number);
        var icon = picture ? picture.Size * ((room.Y - 2 * padding) / Math.Max(picture.Size.X, picture.Size.Y)) : Vec2.Zero;
        var textRoom = room - new Vec2(icon.X + 4 * padding, 2 * padding);
        var label = UTextCreate.CreateFitted(bubble.Object, "oTextUI", text, textRoom, new(icon.X / 2, 2, -1), maxSize: 44, ink, minSize: 16);
        label.SetShadow(Color.Clear);
        label.TextContainerSize = textRoom.WithX(Math.Min(label.preferredWidth + padding, textRoom.X));
        bubble.box.Size = room.WithX(label.TextContainerSize.X + icon.X + 4 * padding);
        UiSprites.CreateRounded("Plate", bubble.Object, "button2", bubble.Size, ground, corner: 36);
        if (picture) bubble.AddIcon(picture, icon, (icon.X - bubble.Size.X) / 2 + 1.5f * padding);
        return bubble;
    }

    public static DropScript CreatePicture(SceneObject parent, int number, Picture picture, Vec2 room)
    {
        var bubble = Create(parent, number);
        var size = picture.Size * picture.Size.ScaleToFit(room);
        bubble.AddIcon(picture, size, 0);
        bubble.box.Size = size * PicturePadding;
        return bubble;
    }

    static DropScript Create(SceneObject parent, int number)
    {
        var bubble = new SceneObject($"AnswerText_{number}", parent).Add<DropScript>();
        (bubble.itemId, bubble.box) = (number, bubble.Object.Add<BoxCollider2D>());
        return bubble;
    }

    void AddIcon(Picture picture, Vec2 size, float x) =>
        QenSprite.CreateSpriteFromTexture("Icon", Object, size, picture).Object.LocalPosition = new(x, 2, -1);

    public bool IsOver(Collider2D target) => box.Overlaps(target);

    /// <summary>Pops up at a place, moved inwards as far as it has to be to stay on the screen.</summary>
    public void Appear(Vec3 place)
    {
        float farthest = Math.Max(0, (ScreenWidth - Size.X) / 2 - 2 * padding);
        Object.KillTweens();
        Object.Active = true;
        Object.LocalPosition = startPosition = place.WithX(Math.Clamp(place.X, -farthest, farthest));
        Object.LocalEulerAngles = new(0, 0, Chance.Range(-6, 7));
        Object.LocalScale = new(0.01f, 0.01f, 1);
        Object.ScaleTo(1, 0.3f).Ease(Ease.OutBounce);
        soundControl?.PlayNewAudioOnce(soundControl.bubbleApear);
    }

    public void Lift()
    {
        Object.KillTweens();
        ScaleObjDefaultTo(HeldScale, ScaleSteps);
    }

    public void Follow(Vec2 place) => Object.Position = ((Vec3)place).WithZ(HeldDepth);

    public void GoBack()
    {
        Object.MoveLocallyTo(startPosition, 0.3f).Ease(Ease.OutSine);
        ScaleObjToDefault(ScaleSteps);
    }

    public void VanishInto(Vec2 target)
    {
        (isSelected, box.Enabled) = (true, false);
        Object.ScaleTo(0.2f, 0.2f);
        Object.MoveTo(target, 0.2f).Then(() => Object.Active = false);
    }

    /// <summary>Spins off the screen, away from its middle.</summary>
    public void FlyOff()
    {
        box.Enabled = false;
        Vec2 place = Object.Position, away = place == Vec2.Zero ? new(0, 1) : place.Normalized;
        Object.MoveTo(place + away * Math.Max(ScreenWidth, ScreenHeight), 1);
        Object.SpinTo(new(0, 0, place.X < 0 ? 120 : -120), 1);
        soundControl?.PlaySwipe();
    }
}
