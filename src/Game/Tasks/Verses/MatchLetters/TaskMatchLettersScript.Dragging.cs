namespace Quendrix.TaskScripts;

/// <summary>Stickers go from their homes to the placeholders, and from one placeholder to another.</summary>
public sealed partial class TaskMatchLettersScript
{
    const float HeldDepth = -45;

    StickerScript? dragScript;

    protected override void OnFrame()
    {
        if (!InitBaseTaskUpdate())
        {
            SendHome();
            return;
        }
        if (dragScript is null && InputS.GetMouseButtonDown(0)
            && Touched?.Get<StickerScript>() is { } touched)
        {
            Lift(dragScript = touched);
            soundControl?.PlayNewAudioOnce(soundControl.buttonClickDown);
        }
        if (dragScript is not { } sticker) return;
        InputS.HoldPointer();
        sticker.Object.LocalPosition = posDrag.WithZ(HeldDepth);
        if (InputS.GetMouseButtonUp(0)) Release(sticker);
        else if (!InputS.GetMouseButton(0)) SendHome();
    }

    void Lift(StickerScript sticker)
    {
        sticker.returning = false;
        sticker.ResetSize();
        sticker.blankObj!.Active = true;
        foreach (var place in placeholders.Where(place => place.stickerSticked == sticker)) place.stickerSticked = null;
    }

    /// <summary>The whole row of a letter takes the sticker: a child aims at the letter as often as at the place beside it.</summary>
    void Release(StickerScript sticker)
    {
        var place = placeholders.MinBy(place => Math.Abs(place.Object.Position.Y - posDrag.Y))!;
        bool isInFrame = board.Find("WhiteFrame")!.Get<BoxCollider>()!.Bounds.Rect.Contains(posDrag);
        soundControl?.PlayNewAudioOnce(isInFrame ? soundControl.buttonClickUp : soundControl.dragSound);
        if (!isInFrame)
        {
            SendHome();
            return;
        }
        dragScript = null;
        Stick(sticker, place);
        NotifyOnNewAnswerGiven(placeholders.All(each => each.stickerSticked?.stickerId == each.stickerId));
        SaveProgress();
    }

    void Stick(StickerScript sticker, StickerPlaceholderScript place)
    {
        if (place.stickerSticked is { } before)
        {
            Lift(before);
            before.ResetPosition();
            before.blankObj!.Active = false;
        }
        sticker.PlaceTo(place.Object);
    }

    void SendHome()
    {
        dragScript?.returning = true;
        dragScript = null;
    }
}
