using Piece = Quendrix.TaskScripts.PictureWords.Piece;

namespace Quendrix.TaskScripts;

/// <summary>A letter is dragged to its picture or a picture to its letter. Free letters hop, and a double tap shows where one belongs.</summary>
public sealed partial class TaskFirstLetterScript
{
    const string HandScript = "move1(1.0);down(0.5);move2(1.0);upreal(0.5);move1(1.0);upfake(0.5)";
    const float HeldDepth = -60, ZoomDepth = -100, ZoomedSide = 200, DoubleTapSeconds = 0.5f, ReturnSeconds = 0.3f;
    const float SecondsBetweenSweeps = 5, SecondsAfterTouch = 20;

    Piece? dragged, lastTapped;
    double lastTapTime;
    SceneObject? zoomObj;
    Sequence? hopping;

    protected override void OnFrame()
    {
        if (!InitBaseTaskUpdate())
        {
            PutBack();
            return;
        }
        isCanAnimHelper = dragged is null;
        if (dragged is null && InputS.GetMouseButtonDown(0)) Press();
        if (dragged is not { } piece) return;
        InputS.HoldPointer();
        pieces[piece].Object.Position = posDrag.WithZ(HeldDepth);
        if (InputS.GetMouseButtonUp(0)) Release(piece);
        else if (!InputS.GetMouseButton(0)) PutBack();
    }

    void Press()
    {
        var hit = Touched;
        if (hit is null || pieces.FirstOrDefault(pair => pair.Value.Object == hit).Key is not { } piece) return;
        if (piece is { isCube: true, isPlaced: true }) return;
        dragged = piece;
        HopLater(SecondsAfterTouch);
        hit.KillTweens();
        if (piece.isCube) hit.ScaleTo(new Vec2(ScaleL, ScaleL), 0.3f);
        else ShowZoomed(hit, pieces[piece].Home);
        soundControl?.PlayNewAudioOnce(soundControl.buttonClickDown);
    }

    void ShowZoomed(SceneObject card, Vec3 home)
    {
        if (zoomObj) zoomObj.Destroy();
        float side = Math.Max(ZoomedSide, 1.2f * letterPicHeight);
        var farthest = (new Vec2(ScreenWidth, ScreenHeight) - new Vec2(side, side)) / 2 - new Vec2(padding, padding);
        zoomObj = card.Clone(card.Parent, "zoomedPic");
        zoomObj.Get<BoxCollider>()!.Destroy();
        zoomObj.Position = home.WithZ(ZoomDepth);
        zoomObj.ScaleTo(side / letterPicHeight, 0.2f);
        zoomObj.MoveTo(new Vec2(Math.Clamp(home.X, -farthest.X, farthest.X), Math.Min(home.Y + (letterPicHeight + side) / 2, farthest.Y)), 0.2f);
    }

    void Release(Piece piece)
    {
        bool isDoubleTap = piece == lastTapped && Clock.RealTime - lastTapTime < DoubleTapSeconds;
        (lastTapped, lastTapTime) = (isDoubleTap ? null : piece, Clock.RealTime);
        var target = TargetOf(piece);
        PutBack();
        if (target is not null)
        {
            if (piece.isCube) SetLetterPos(piece, target, 0.2f);
            else SetLetterPos(target, piece, 0.5f);
            CheckAllCorrect(isLoad: false);
            SaveProgress();
        }
        else if (isDoubleTap && piece.isCube && rules.EmptyCellFor(piece) is { } cell) ShowWayTo(piece, cell);
        else
        {
            soundControl?.PlayNewAudioOnce(soundControl.dragSound);
            return;
        }
        soundControl?.PlayNewAudioOnce(soundControl.buttonClickUp);
        StopHintHelper();
    }

    /// <summary>
    /// The nearest piece that fits, among those within half a picture of the pointer. A letter on a picture that has one already
    /// goes on to the nearest open picture of its kind, so that no letter hides another.
    /// </summary>
    Piece? TargetOf(Piece piece)
    {
        var reach = Rect.FromCenter(posDrag, new(letterPicHeight, letterPicHeight));
        Piece[] fitting = [.. pieces.Keys.Where(other => PictureWords.Fit(piece, other))
            .OrderBy(other => Vec2.Distance(pieces[other].Home, posDrag))];
        return fitting.Any(other => BoundsOf(other).Overlaps(reach)) ? fitting.FirstOrDefault(other => !other.isPlaced) : null;

        Rect BoundsOf(Piece other) => Rect.FromCenter(pieces[other].Home, Vec2.One * (other.isCube ? CubeSide * cubeScale : letterPicHeight));
    }

    void ShowWayTo(Piece cube, Piece cell)
    {
        var (o, home) = pieces[cube];
        var below = pieces[cell].Home - new Vec3(0, (letterPicHeight + CubeSide * cubeScale + padding) / 2);
        o.MoveTo(below.WithZ(HeldDepth), 0.5f).Then(() => o.MoveTo(home, ReturnSeconds));
    }

    void PutBack()
    {
        if (dragged is null) return;
        var (o, home) = pieces[dragged];
        o.MoveTo(home, ReturnSeconds);
        if (dragged.isCube) o.ScaleTo(new Vec2(cubeScale, cubeScale), ReturnSeconds);
        dragged = null;
        if (zoomObj is not { } zoomed || !zoomed) return;
        Tiles.Fade(zoomed, 0, 0.5f);
        After(0.5, () => zoomed.Destroy());
    }

    protected override void RunAnimOnStart()
    {
        HopLater(0);
        base.RunAnimOnStart();
    }

    void HopLater(float seconds)
    {
        hopping?.Stop();
        hopping = StartSequence(AnimLetters(seconds));
    }

    IEnumerator<Wait> AnimLetters(float delay)
    {
        for (; !rules.IsSolved; delay = SecondsBetweenSweeps)
        {
            yield return Wait.Seconds(delay);
            foreach (var cube in rules.Cubes.Where(cube => !cube.isPlaced && cube != dragged))
            {
                var (o, home) = pieces[cube];
                o.MoveTo(home + new Vec3(0, CubeSide * cubeScale / 3, -1), 0.2f).Then(() => o.MoveTo(home, 0.4f).Ease(Ease.OutBounce));
                yield return Wait.Seconds(1.2);
            }
        }
    }

    public override bool AnimHelper()
    {
        if (!base.AnimHelper()) return false;
        if (rules.Cells.FirstOrDefault(cell => !cell.isPlaced && rules.FreeCubeFor(cell) is not null) is not { } next) return false;
        HopLater(SecondsAfterTouch);
        HandHelper.Instance.AnimHelper(pieces[rules.FreeCubeFor(next)!].Home, pieces[next].Home, Vec3.Zero, HandScript);
        return true;
    }

    protected override void OnInterruptHelper() => PutBack();
}
