namespace Quendrix;

/// <summary>A finger moves an earned sticker. Over another one it turns red, and goes back to its last free place when it is let go.</summary>
public sealed partial class StickersScene
{
    const float HeldDepth = -36, HeldScale = 1.1f, ReturnSeconds = 0.2f;

    /// <summary>The sticker under the finger, and its middle less the finger's place.</summary>
    (int Index, Vec2 Offset)? held;
    Vec2 heldFrom;
    Sprite? stopSpr;

    protected override void UpdateThis()
    {
        Vec2 pointer = oWorkArea!.ToLocal(posDrag);
        isCanAnimHelper = held is null;
        if (held is null && InputS.GetMouseButtonDown(0) && Touched?.Get<ButtonS>() is null)
            Grab(pointer);
        if (held is not var (idx, offset)) return;

        InputS.HoldPointer();
        var place = page.Inside(pointer + offset);
        answerObjects[idx].LocalPosition = ((Vec3)place).WithZ(HeldDepth);
        stopSpr!.Enabled = !page.TryMove(idx, place);
        if (!InputS.GetMouseButton(0)) Drop(idx);
    }

    void Grab(Vec2 pointer)
    {
        int[] touched = [.. Enumerable.Range(0, answers.Count).Where(i => isShown[i] && page.BoxOf(i).Contains(pointer))];
        int idx = touched.LastOrDefault(i => isEarned[i], -1);
        if (idx < 0)
        {
            if (touched is not []) TellHowToWin();
            return;
        }
        var holder = answerObjects[idx];
        (held, heldFrom) = ((idx, page.Places[idx] - pointer), page.Places[idx]);
        holder.KillTweens();
        holder.ScaleTo(new Vec2(HeldScale, HeldScale), 0.1f);
        stopSpr = UiSprites.CreateRounded("stopSpr", holder, "circleR40", page.BoxOf(idx).Size, new(1, 0, 0, 0.3f));
        stopSpr.Object.LocalPosition = new(0, 0, -padding);
        soundControl?.PlayNewAudioOnce(soundControl.buttonClickDown);
    }

    void Drop(int idx)
    {
        held = null;
        stopSpr!.Object.Destroy();
        answerObjects[idx].MoveLocallyTo(RestOf(idx), ReturnSeconds);
        answerObjects[idx].ScaleTo(Vec3.One, ReturnSeconds);
        soundControl?.PlayNewAudioOnce(soundControl.buttonClickUp);
        Animate(idx);
        SaveProgress();
        ShowInvitation();
        if (tray.Contains(heldFrom) && !IsInTray(idx)) StartSequence(PraiseAndGoOn());
    }
}
