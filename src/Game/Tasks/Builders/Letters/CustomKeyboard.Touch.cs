namespace Quendrix;

public partial class CustomKeyboard
{
    const float PressedScale = 1.35f, PressSeconds = 0.12f, StrikeSeconds = 0.1f, RefuseSeconds = 0.4f;

    /// <summary>The lens stands above the finger.</summary>
    static readonly Vec3 lensPlace = new(0, 90, -50), pressedDepth = new(0, 0, -2);

    Action? OnMouseDown, OnMouseUpBackSpBtn;
    Action<string, int>? OnMouseUpOnColoredBtn;

    SceneObject? selColorObj;
    bool _enabled = true;

    /// <summary>When a key that was struck on the real keyboard comes up again.</summary>
    double? struckUntil;

    Tween? refusal;

    /// <summary>False for an owner that reads typed text itself: the real keyboard then only moves the keys.</summary>
    public bool ReportsTypedKeys { get; set; } = true;

    /// <summary>Whether it takes input.</summary>
    public bool Enable
    {
        get => _enabled;
        set
        {
            _enabled = value;
            if (!value) InterruptHelper();
        }
    }

    /// <param name="onMouseDown">Something is pressed, on the keyboard or beside it.</param>
    /// <param name="onMouseUpOnColoredBtn">Gets the letter, and the number of the key.</param>
    public void SupscribeOnInputEvents(Action? onMouseDown, Action? onMouseUpBackSpBtn, Action<string, int>? onMouseUpOnColoredBtn) =>
        (OnMouseDown, OnMouseUpBackSpBtn, OnMouseUpOnColoredBtn) = (onMouseDown, onMouseUpBackSpBtn, onMouseUpOnColoredBtn);

    /// <summary>Handles the keyboard's input; call it once a frame.</summary>
    /// <returns>The key that is held down.</returns>
    public SceneObject? UpdateThis(Vec3 posMouse)
    {
        if (!Enable) return null;
        if (InputS.GetMouseButtonDown(0))
        {
            LiftStruckKey();
            OnMouseDown?.Invoke();
            if (!selColorObj && FindKey(posMouse) is { } key) Press(key, isLensShown: true);
        }
        if (InputS.GetMouseButtonUp(0)) LiftKey(isStillMeant: FindKey(posMouse) == selColorObj);
        if (struckUntil <= Clock.Time) LiftStruckKey();
        foreach (char c in InputS.inputString) Strike(c);
        if (backspace && backspace.IsUpCheckOnce) OnMouseUpBackSpBtn?.Invoke();
        return selColorObj;
    }

    /// <summary>Releases a held key without typing its letter.</summary>
    public void InterruptHelper()
    {
        struckUntil = null;
        LiftKey(isStillMeant: false);
    }

    SceneObject? FindKey(Vec2 pointer) =>
        InputS.ObjectAt(pointer) is { } hit && hit.Name.Contains(KeyName) && hit.Parent == Object ? hit : null;

    void Press(SceneObject key, bool isLensShown)
    {
        selColorObj = key;
        // The key's letter may still be changing: then the new letter is the one that is pressed.
        key.CompleteTweens();
        key.ScaleTo(scaleColoredButton * PressedScale, PressSeconds);
        key.LocalPosition += pressedDepth;
        ButtonSounds.PlayPress();
        if (!isLensShown) return;
        LetterZoom.text = TextOf(key).text;
        float side = (ScreenWidth - LetterZoom.size.X) / 2 - padding;
        var place = key.Position + lensPlace;
        LetterZoom.Position = new(Math.Clamp(place.X, -side, side), place.Y, place.Z);
        LetterZoom.Activate();
    }

    void LiftKey(bool isStillMeant)
    {
        if (selColorObj is not { } key) return;
        selColorObj = null;
        LetterZoom.Deactivate();
        if (!key) return;
        key.LocalPosition -= pressedDepth;
        if (!isStillMeant)
        {
            key.ScaleTo(scaleColoredButton, PressSeconds);
            return;
        }
        string letter = TextOf(key).text;
        Change(key);
        OnMouseUpOnColoredBtn?.Invoke(letter, key.Get<ItemAnim>()!.itemId);
    }

    /// <summary>A key of the real keyboard: its letter goes down here as well, and comes up a moment later.</summary>
    void Strike(char typed)
    {
        LiftStruckKey();
        if (selColorObj) return;
        if (typed == Backspace)
        {
            OnMouseDown?.Invoke();
            if (ReportsTypedKeys) OnMouseUpBackSpBtn?.Invoke();
            return;
        }
        char letter = $"{typed}".ToUpperS()[0];
        if (coloredLettersObjs.FirstOrDefault(key => IsShown(key) && Writes(key.Get<ItemAnim>()!.text, letter)) is not { } found)
        {
            if (ReportsTypedKeys && char.IsLetter(typed)) Refuse();
            return;
        }
        OnMouseDown?.Invoke();
        Press(found, isLensShown: false);
        struckUntil = Clock.Time + StrikeSeconds;
    }

    /// <summary>A letter without a key: unless it is noticed, all that the child types after it stands in the wrong places.</summary>
    void Refuse()
    {
        refusal?.Complete();
        refusal = Object.PunchPosition(new(10, 0), RefuseSeconds);
        soundControl?.PlayNewAudioOnce(soundControl.failureClip);
    }

    void LiftStruckKey()
    {
        if (struckUntil is null) return;
        struckUntil = null;
        LiftKey(isStillMeant: ReportsTypedKeys);
    }

    /// <summary>Real keyboards have one apostrophe and one dash for the many of printed texts.</summary>
    static bool Writes(string key, char typed) => key.StartsWith(typed)
        || typed is TextUtils.apostrophe or TextUtils.quotationRightSinglePaw && key is [TextUtils.apostropheModLetter]
        || typed == TextUtils.hyphenMinus && key is [var c] && TextUtils.IsHyphenDashMark(c);

    static bool IsShown(SceneObject key) => key.Active && key.Get<Sprite>()!.Enabled;
    static IQenText TextOf(SceneObject key) => key.GetBelow<IQenText>(inactiveToo: true)!;
}
