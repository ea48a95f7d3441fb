/*
 * Moves one slide in while another moves out. The arrows and FollowSwipe, which runs from OnFrame,
 * both end in SlideManage; it checks the range and starts the moves, and Arrive ends the change
 * and gives the new slide its scroller. In between changeSlides is true and scroller is null, so
 * further requests are dropped. BuildSlides must run before ShowFirstSlide, because the moves
 * start from where the slides stand.
 */
namespace Quendrix;

/// <summary>Goes from slide to slide by arrows and swipes, one change at a time.</summary>
public sealed partial class PaperScene
{
    const float SlideChangeTime = 0.4f, ButtonSeconds = 0.4f * SlideChangeTime;

    readonly Dictionary<int, Sprite> dots = [];
    SceneObject[] slide = [];
    SceneObject? background;
    ButtonS_UI backwardBtn = null!, forwardBtn = null!;
    ScrollingHandler? scroller;
    int slideNum, slideMinNum, slideMaxNum;

    /// <summary>Seconds since the slide was entered.</summary>
    float idleTime;

    bool changeSlides;

    static Color Yellow => ColorUtils.quendrixColors[QuendrixColors.Yellow];

    /// <summary>The arrows lie this far from the screen's corners, and the dots on a line with them.</summary>
    static float ArrowInset => 2 * padding + 70f / 3;

    /// <summary>An upright screen pans over the middle square of the background; a wide one has no room for that.</summary>
    static float BackgroundX(int slideNumber) => Math.Max(0, ScreenHeight - ScreenWidth) * (0.5f - 0.25f * slideNumber);

    void BuildSlides()
    {
        // All slides wait one screen width to the right. One that was left by going forward rests
        // at the left, so going back brings it in from that side without placing it anew.
        slide = [.. Enumerable.Range(0, LastSlide + 1)
            .Select(i => new SceneObject($"Slide{i}", Object) { LocalPosition = new(ScreenWidth, 0, -1) })];
        foreach (var each in slide) each.Add<BoxCollider2D>().Size = new(ScreenWidth, ScreenHeight);
        var place = new Vec3(ScreenWidth / 2 - ArrowInset, ArrowInset - ScreenHeight / 2, ButtonPosZ);
        forwardBtn = Hide(AddButton("buttonForward", Object, place, ButtonTypes.Forward, ButtonColors.Red, () => SlideManage(slideNum + 1)));
        backwardBtn = Hide(AddButton("buttonBackward", Object, place.WithX(-place.X), ButtonTypes.Backward, ButtonColors.Red,
            () => SlideManage(slideNum - 1)));
    }

    void AddDots()
    {
        // Dots are made only when LastSlide is the limit, so count is 5, or 3 when slide 2 is the
        // first, and count - 1 is not zero. At 600 by 1000 five dots span 225 units, 56.25 apart.
        int count = slideMaxNum - slideMinNum + 1;
        float span = count * 0.075f * Math.Min(ScreenWidth, 0.75f * ScreenHeight);
        for (int i = 0; i < count; i++)
        {
            var place = new Vec3(span * i / (count - 1) - span / 2, ArrowInset - ScreenHeight / 2, ButtonPosZ);
            var dot = dots[slideMinNum + i] = TaskUtils.CreatePanel(Object, place, new(80, 80), panelColor: QuendrixColors.White);
            (dot.Object.Name, dot.Object.LocalScale) = ($"Dot{slideMinNum + i}", new(0.2f, 0.2f, 1));
        }
    }

    void ShowFirstSlide()
    {
        if (!isSectionDone) AddDots();
        changeSlides = true;
        SetSlideState(slideNum, isOn: true);
        slide[slideNum].MoveLocallyTo(Axis.X, 0, SlideChangeTime).Then(() =>
        {
            scoreBoard?.CountUp();
            Arrive(slideNum);
        });
    }

    void FollowSwipe()
    {
        if (scroller is null || WebViewScreen.IsInstance || Captcha.IsInstance) return;
        scroller.ScrollController();
        float x = scroller.Position.X;
        // At 600 by 1000 a drag must pass 150 units. idleTime restarts when a change begins, so a
        // swipe counts 0.9 seconds later at the earliest. A drag to the right leads to the
        // previous slide.
        if (Math.Abs(x) > 0.25f * Math.Min(ScreenWidth, 0.75f * ScreenHeight) && idleTime > SlideChangeTime + 0.5f)
            SlideManage(slideNum - Math.Sign(x));
    }

    void SlideManage(int next)
    {
        if (changeSlides || next < slideMinNum || next > slideMaxNum) return;
        WebViewScreen.DestroyInstance();
        scroller?.Destroy();
        (changeSlides, scroller) = (true, null);
        // A pending growth of the close button would undo the shrinking that follows.
        delayCo?.Stop();
        Shrink(backBtn.Object, ButtonSeconds);
        // At 600 by 1000 the spare 400 units give 200 for slide 0, 0 for slide 2 and -200 for
        // slide 4.
        background?.MoveLocallyTo(Axis.X, BackgroundX(next), SlideChangeTime);

        // A slide that was dragged part of the way needs less time for the rest.
        int leaving = slideNum;
        // Dragged 150 of 600 units, a slide has 0.75 of the way left and takes 0.3 seconds. The
        // next slide gets the same time, so both end together.
        float seconds = Math.Max(0, 1 - Math.Abs(slide[leaving].LocalPosition.X) / ScreenWidth) * SlideChangeTime;
        // After a finished section the magnet slide takes the place of slide 1, which is neither
        // filled nor moved.
        if (isSectionDone) ShowMagnetSlide();
        else SetSlideState(next, isOn: true);
        slide[leaving].MoveLocallyTo(Axis.X, next < leaving ? ScreenWidth : -ScreenWidth, seconds)
            .Then(() => SetSlideState(leaving, isOn: false));
        if (isSectionDone)
        {
            (slideNum, changeSlides) = (next, false);
            ShowArrow(forwardBtn, false);
        }
        else slide[next].MoveLocallyTo(Axis.X, 0, seconds).Then(() => Arrive(next));
    }

    void Arrive(int number)
    {
        (slideNum, changeSlides) = (number, false);
        ShowCloseButtonLater();
        ShowArrow(backwardBtn, number > slideMinNum);
        ShowArrow(forwardBtn, number < slideMaxNum);
        scroller = slide[number].Add<ScrollingHandler>();
        scroller.InitScroll(isHorizontal: true);
        scroller.UpdateScroll(new Vec2(ScreenWidth, ScreenHeight), new(ScreenWidth, ScreenHeight), Vec2.Zero);
    }

    void ShowArrow(ButtonS_UI arrow, bool isShown)
    {
        if (isShown) arrow.Object.ScaleTo(1, ButtonSeconds);
        else Shrink(arrow.Object, ButtonSeconds);
    }
}
