using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>
/// The lesson's Bible texts in a panel that slides in from the right; hidden, only its Bible icon shows at the edge.
/// </summary>
public partial class BibleHintPanel : DraggablePanel
{
    [Flags]
    public enum Flag
    {
        None = 0,
        LessonTitle = 1,

        /// <summary>When shown it scrolls to the part that the lesson names.</summary>
        ScrollToPart = 8,

        /// <summary>The readings of all parts play one after the other.</summary>
        PlayAllParts = 16,
    }

    const float SlideSeconds = 0.5f, IconSeconds = 0.3f, PageFlipVolume = 0.75f;

    /// <summary>So many hints of the hand count as given once the child has found the icon.</summary>
    const int IconIsKnown = 10;

    static BibleHintPanel? instance;

    /// <summary>The task whose Bible hints are looked up.</summary>
    public Task? currTask;

    /// <summary>For analytics: "auto", "pullTab", "hint" or "link".</summary>
    public string openReasonTag = "";

    Flag flags;
    double showTime;
    bool isStatDue, wasHidden = true, listensToBar;

    public static bool IsInstance => instance;

    /// <summary>It covers the upper part of the screen, or slides in.</summary>
    public static bool IsOpen => instance && instance.State is StateOfShow.Showing or StateOfShow.Shown;

    public static BibleHintPanel Instance => instance ? instance : instance = new SceneObject("BibleHintPanel").Add<BibleHintPanel>();

    static Lesson? OpenLesson => _LessonScene ? _LessonScene.lesson : null;
    static TaskScripts.TaskScript? RunningScreen => _LessonScene && _LessonScene.GetCurrentTaskScript() is { IsAlive: true } screen ? screen : null;

    public static void DestroyInstance()
    {
        if (instance)
        {
            // Now, not at the end of the frame: by then the next screen may use the channel and the bar.
            instance.LetGo();
            instance.Object.Destroy();
        }
        instance = null;
    }

    /// <summary>Slides the panel in, at a passage or at the hint with that reference. False when the screen has no panel.</summary>
    public static bool Open(string reason, string textForSearch, string refForSearch)
    {
        if (!instance || !instance.background || OpenLesson is not { } lesson) return false;
        instance.openReasonTag = reason;
        instance.SetBibleTexts(lesson.bibleTexts, textForSearch, refForSearch);
        instance.ShowPanel(SlideSeconds);
        return true;
    }

    /// <summary>While paused nothing but the icon is drawn.</summary>
    public void SetPause(bool value)
    {
        if (!background) return;
        background.Object.Active = !value;
        if (!value && isViewerOutdated) Fill();
    }

    public void PauseReading()
    {
        if (background) reading.Pause();
    }

    void OnClickBibleIcon()
    {
        if (RunningScreen is { } screen) screen.bibleHintHelpsCount = IconIsKnown;
        openReasonTag = "pullTab";
        ShowPanel(SlideSeconds);
    }

    /// <summary>False when it wasn't open.</summary>
    public static bool CloseIfOpen()
    {
        if (!IsOpen) return false;
        instance!.OnClickClose();
        return true;
    }

    void OnClickClose()
    {
        SendStat("panelClose");
        HidePanel(SlideSeconds);
    }

    void OnStatePanel(StateOfShow state)
    {
        bibleIconBtn.IsPaused = state != StateOfShow.Hidden;
        switch (state)
        {
            case StateOfShow.Showing:
                HandHelper.AnimHelperStop();
                HintsPanel.CloseIfOpen();
                SetPause(false);
                MoveIcon(ShownIconPlace);
                break;
            case StateOfShow.Shown:
                OnShown();
                break;
            case StateOfShow.Hiding:
                ResizePanel(SizeState.Compact);
                MoveIcon(HiddenIconPlace);
                break;
            case StateOfShow.Hidden:
                SetPause(true);
                reading.ShowButtons(false);
                SendStat("panelSwipeOut");
                (openReasonTag, wasHidden) = ("", true);
                break;
        }
    }

    void OnShown()
    {
        reading.ShowButtons(true);
        if (wasHidden && flags.HasFlag(Flag.ScrollToPart) && OpenLesson is { ForceShowBibleTextId: >= 0 and var id })
            ScrollToBiblePart(text.PartWithId(id));
        (showTime, isStatDue, wasHidden, listensToBar) = (Clock.RealTime, true, false, true);
        _NavigationBar?.SubscribeOnNaviButtons(type => SendStat("navigation:" + type), isInsteadDefNavi: false);
    }

    void MoveIcon(Vec2 place)
    {
        bibleIconSpr.Object.MoveLocallyTo(place, IconSeconds);
        soundControl?.PlayPageFlip(PageFlipVolume);
    }

    protected override void OnFrame()
    {
        if (!background) return;
        DragController(Camera.Main.ToWorld(InputS.mousePosition));
        if (!background.Object.Active) return;
        // A pull that came to nothing has left it beside the screen.
        if (IsPanelHidden && !InputS.GetMouseButton(0) && !Object.HasTweens()) SetPause(true);
        else if (textViewer && Math.Abs(MouseDragShift.X) <= Math.Abs(MouseDragShift.Y)) enableDragController = !textViewer.UpdateTextViewer();
    }

    /// <summary>Sends the event "biblePanel", once for each showing.</summary>
    void SendStat(string exitReason)
    {
        if (!isStatDue || OpenLesson is not { } lesson) return;
        isStatDue = false;
        var properties = new Dictionary<string, object>
        {
            ["lessonID"] = $"{lesson.number}",
            ["themeTag"] = lesson.CurrentTag,
            ["wordsCount"] = textViewer ? textViewer.ParagraphsList.Where(p => p.label is not null).Sum(p => p.words.Count) : 0,
            ["exitReason"] = exitReason,
            ["displayTime"] = (float)(Clock.RealTime - showTime),
        };
        lesson.AddPartnerTo(properties);
        if (openReasonTag != "") properties["openReason"] = openReasonTag;
        if (lesson.ForceShowBibleTextId >= 0) properties["biblePartID"] = lesson.ForceShowBibleTextId;
        if (reading.IsPlaying) properties["voPlaying"] = true;
        if (reading.WasLoaded) properties["voListenTime"] = Main.Fixed(reading.ListenedSeconds, 1);
        Main.SendEvent("biblePanel", properties);
    }

    void LetGo()
    {
        if (reading is not null) reading.Stop();
        if (listensToBar) _NavigationBar?.UnsubscribeOnNaviButtons();
        listensToBar = false;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        LetGo();
    }
}
