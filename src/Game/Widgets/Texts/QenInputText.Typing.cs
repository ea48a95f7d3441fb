namespace Quendrix;

public partial class QenInputText
{
    /// <summary>So often the pencil's ink pot moves.</summary>
    const int LettersForInk = 30;

    /// <summary>The field that typed letters go to.</summary>
    static QenInputText? typing;

    bool isOpeningKeyb, pressedOutside, is_scrolling;

    public bool IsKeybActive => TouchScreenKeyb.Active;
    bool IsTyping => typing == this && TouchScreenKeyb.Active;

    /// <summary>
    /// Called with the world y of the keyboard's top and false when it opens, and with the field's lower edge and true when it
    /// closes.
    /// </summary>
    public Action<float, bool>? OnKeybStatus { get; set; }

    public void SubscribeOnKeybStatusEvent(Action<float, bool>? callback) => OnKeybStatus = callback;

    Action? onAnimStart, onAnimNext;

    /// <summary>Called at the first letter.</summary>
    public void SubscribeOnAnimStartEvent(Action? callback) => onAnimStart = callback;

    /// <summary>Called at every thirtieth letter.</summary>
    public void SubscribeOnAnimNextEvent(Action? callback) => onAnimNext = callback;

    protected override void OnMouseUpAsButtonS()
    {
        if (Pause || is_scrolling) return;
        if (!IsTyping)
        {
            Select();
            return;
        }
        DeviceInput.AskForKeyboard();
        if (Has(Flag.Insert)) MoveCaretTo(Camera.Main.ToWorld(InputS.mousePosition));
    }

    public void Select()
    {
        IsSelected = true;
        ShowSelection();
        OnSelect?.Invoke(Id);
        ShowKeybord();
        if (IsSelected) ShowCursor();
        // A letter that is typed before the next frame counts already.
        ShowPlace();
    }

    public void UnSelect()
    {
        IsSelected = false;
        ShowSelection();
        HideCursor();
    }

    public void OnKeyboardCloseEvent() => UnSelect();

    /// <summary>Opens the keyboard, or closes it when it is already open for this field.</summary>
    public void ShowKeybord()
    {
        if (IsTyping)
        {
            CloseKeyb();
            return;
        }
        if (typing && typing != this) typing!.UnSelect();
        typing = this;
        TouchScreenKeyb.Open();
        TouchScreenKeyb.setText(allText1);
        isOpeningKeyb = true;
        ButtonSounds.PlayRelease();
    }

    public void CloseKeyb()
    {
        if (typing == this) typing = null;
        TouchScreenKeyb.Active = isOpeningKeyb = false;
        UnSelect();
        OnKeybStatus?.Invoke(bottomYposDef, true);
    }

    /// <summary>
    /// For pages that are there to write on: the first letter that is typed while no field is open opens this one, and counts. Call
    /// it once a frame.
    /// </summary>
    public void OpenByTyping()
    {
        if (Pause || TouchScreenKeyb.Active) return;
        string typed = InputS.inputString;
        if (InputS.IsSimulationMode || string.IsNullOrWhiteSpace(typed) || typed[0] == '\b' || !IsInSight) return;
        Select();
        TouchScreenKeyb.Type(typed);
    }

    /// <summary>No dialog and no menu lies over its middle.</summary>
    bool IsInSight => InputS.ObjectAt(Camera.Main.ToScreen(Object.ToWorld(new Vec3(0, -_size.Y / 2)))) is { } seen
        && (seen == Object || seen == cursorObj);

    /// <summary>Handles taps and typing; call it once a frame.</summary>
    public void UpdateInputText()
    {
        is_scrolling = scrollingHelper && !Has(Flag.DisableScrolling) && scrollingHelper.UpdateScrolling();
        if (is_scrolling && isPen) AnimCursorToIdlePos();
        if (Pause) return;
        NoteTaps();
        if (typing != this) return;
        if (TouchScreenKeyb.IsClose())
        {
            CloseKeyb();
            return;
        }
        if (isOpeningKeyb)
        {
            isOpeningKeyb = false;
            OnKeybStatus?.Invoke(TouchScreenKeyb.getPosY_top(), false);
        }
        ShowPlace();
        var news = TouchScreenKeyb.getInputStr();
        if (news != "") Take(news == TouchScreenKeyb.Emptied ? "" : news);
        else if (shownCaret != TouchScreenKeyb.Caret) PlaceCursor();
    }

    void NoteTaps()
    {
        if (InputS.GetMouseButtonDown(0)) pressedOutside = !is_scrolling && IsOutside;
        if (InputS.GetMouseButtonUp(0) && pressedOutside && IsTyping && Has(Flag.OutsideTap) && IsOutside) CloseKeyb();
        // The done panel would cover what is being written.
        if (InputS.GetMouseButtonUp(0) && !InputS.WasCancelled && DonePanel.IsOpen && !IsOutside
            && _LessonScene?.GetCurrentTaskScript() is { IsPaused: false })
            DonePanel.HideIfOpen();
    }

    /// <summary>True when the pointer is over another object; false over this field or over empty space.</summary>
    bool IsOutside => InputS.ObjectUnderPointer is { } hit && hit != Object && hit != cursorObj;

    void Take(string written)
    {
        // In a single line the return key says that one is done.
        bool isDone = !Has(Flag.Multiline) && written.Contains('\n');
        if (!Has(Flag.Multiline)) written = written.Replace("\r", "").Replace("\n", "");
        bool hasGrown = written.Length > allText1.Length;
        if (hasGrown && written.Length > CharCountMax) written = Shortened(written);
        if (written != allText1)
        {
            PlayTypingSound();
            if (hasGrown && written.Length % LettersForInk == 0) onAnimNext?.Invoke();
        }
        allText1 = written;
        Show();
        if (written.Length <= 1) onAnimStart?.Invoke();
        if (isDone) CloseKeyb();
    }

    /// <summary>What is too much goes from where it was written, and from the keyboard as well.</summary>
    string Shortened(string written)
    {
        int caret = Math.Min(TouchScreenKeyb.Caret, written.Length),
            tooMany = Math.Min(written.Length - Math.Max(CharCountMax, allText1.Length), caret);
        // An emoji is two characters, and half of one is not a valid text.
        if (tooMany > 0 && tooMany < caret && char.IsLowSurrogate(written[caret - tooMany])) tooMany++;
        written = written.Remove(caret - tooMany, tooMany);
        TouchScreenKeyb.setText(written);
        TouchScreenKeyb.Caret = caret - tooMany;
        return written;
    }

    void PlayTypingSound()
    {
        if (soundControl) soundControl.PlayNewAudioOnce(isPen ? soundControl.penScratch : soundControl.toggling);
    }

    protected override void OnDestroy()
    {
        if (typing != this) return;
        typing = null;
        TouchScreenKeyb.setText("");
        TouchScreenKeyb.Active = false;
    }
}
