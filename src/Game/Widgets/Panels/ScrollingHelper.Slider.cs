namespace Quendrix;

// A grip beside long lists that shows where one is, and can be pulled. It comes when the list moves, and goes again.
public partial class ScrollingHelper
{
    const float SliderPosZ = -55, FadeInSeconds = 0.3f, FadeOutSeconds = 0.7f, IdleSeconds = 1.5f;

    static readonly Vec2 sliderBtnSize = new(40, 80);

    MeshVisual? sliderBtn;
    float sliderBtnOffset, idleTime, deltaPos;
    bool showSlider, isSliderWanted;

    /// <summary>True while the slider is dragged.</summary>
    public bool isSliding { get; private set; }

    /// <summary>The lowest and the highest place of its middle, in the view's object.</summary>
    Vec2 sliderRange;

    /// <summary>The margins that the slider keeps at the lower and the upper end of its track.</summary>
    public Vec2 SliderConstraints
    {
        set => sliderRange = new(value.X + 0.75f * sliderBtnSize.Y, value.Y - 0.75f * sliderBtnSize.Y);
    }

    public float SliderBtnOffset
    {
        set
        {
            if (!sliderBtn) return;
            sliderBtnOffset = value;
            sliderBtn.Object.LocalPosition = sliderBtn.Object.LocalPosition.WithX(SliderX);
        }
    }

    /// <summary>Whether a slider is allowed. Horizontal lists have none.</summary>
    public bool ShowSlider
    {
        set
        {
            showSlider = value && !isHor;
            if (!showSlider) HideSlider();
        }
    }

    /// <summary>True when the content is long enough, and the view high enough, for a slider.</summary>
    public bool isNeedSlider => ContentSize.Y > 1.85f * viewSize.Y && viewSize.Y > 3 * sliderBtnSize.Y;

    float SliderX => viewSize.X / 2 - sliderBtnSize.X / (AppConfig.isShowSliderPermanently ? 2.9f : 2) + sliderBtnOffset;

    float Overflow => Math.Max(1, ContentSize.Y - viewSize.Y);

    public void UpdateSliderTexture(Picture? texture)
    {
        sliderBtn?.Object.Destroy();
        sliderBtn = TaskUtils.CreateSpriteQuad(texture, sliderBtnSize);
        var o = sliderBtn.Object;
        o.Name = "sliderBtn";
        o.SetParent(Object, keepWorld: false);
        o.LocalPosition = new(SliderX, 0, SliderPosZ);
        o.Add<BoxCollider>().Size = sliderBtnSize;
        HideSlider();
        ShowPermanentSlider();
    }

    void HideSlider()
    {
        isSliding = isSliderWanted = false;
        if (!sliderBtn) return;
        sliderBtn.KillTweens();
        sliderBtn.Alpha = 0;
        sliderBtn.Object.Active = false;
    }

    void ShowPermanentSlider()
    {
        if (AppConfig.isShowSliderPermanently && isNeedSlider) SliderFadeIn();
    }

    public void SliderFadeIn()
    {
        if (!sliderBtn) return;
        isSliderWanted = true;
        sliderBtn.Object.Active = true;
        sliderBtn.FadeTo(1, FadeInSeconds);
    }

    public void SliderFadeOut(float dur)
    {
        if (!sliderBtn) return;
        isSliderWanted = false;
        sliderBtn.FadeTo(0, dur).Then(HideSlider);
    }

    void UpdateSlider()
    {
        if (!showSlider || !sliderBtn || !scroller) return;
        if (InputS.GetMouseButtonDown(0)) TakeSlider();
        else if (!InputS.GetMouseButton(0)) isSliding = false;
        if (isSliding) PullSlider();
        else SliderBtnUpdate(scroller.didScrolling);
    }

    /// <summary>Moves the slider to the list's position, and shows or hides it.</summary>
    public void SliderBtnUpdate(bool didScrolling)
    {
        if (!sliderBtn) return;
        float part = Math.Clamp(Position.Y / Overflow, 0, 1);
        PlaceSlider(sliderRange.Y - part * (sliderRange.Y - sliderRange.X));
        if (isNeedSlider && didScrolling && showSlider)
        {
            idleTime = 0;
            if (!isSliderWanted) SliderFadeIn();
            return;
        }
        idleTime += Clock.Delta;
        if (!AppConfig.isShowSliderPermanently && idleTime > IdleSeconds && isSliderWanted) SliderFadeOut(FadeOutSeconds);
    }

    void TakeSlider()
    {
        if (!isSliderWanted || InputS.ObjectUnderPointer != sliderBtn!.Object) return;
        isSliding = true;
        deltaPos = PointerY - sliderBtn.Object.LocalPosition.Y;
    }

    void PullSlider()
    {
        idleTime = 0;
        float y = Math.Clamp(PointerY - deltaPos, sliderRange.X, sliderRange.Y);
        PlaceSlider(y);
        Position = new(Position.X, (sliderRange.Y - y) / (sliderRange.Y - sliderRange.X) * Overflow);
    }

    float PointerY => Object.ToLocal(Camera.Main.ToWorld(InputS.mousePosition)).Y;

    void PlaceSlider(float y) => sliderBtn!.Object.LocalPosition = sliderBtn.Object.LocalPosition.WithY(y);
}
