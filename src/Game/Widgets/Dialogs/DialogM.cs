namespace Quendrix;

/// <summary>
/// The one question that the game asks at a time: a panel before a darkened screen, while a lesson behind it waits. The caller that shows
/// it subscribes to the answer, and closes it; without a subscriber the first press does.
/// </summary>
public partial class DialogM : QuendrixController
{
    public enum Type { Default, Popup, Checkbox, Rating }

    /// <summary>The one that is up or on its way out. Each has its own subscriber and overlay, so that nothing is left to the next.</summary>
    static DialogM? current;

    /// <summary>While set, dialogs are not closed, so that one opened during the start survives the change of screens.</summary>
    public static bool isPreventDestroy;

    /// <summary>The next dialog opens faster and over a lighter overlay.</summary>
    public static bool acceleratedAnim;

    /// <summary>The next dialog opens without an animation.</summary>
    public static bool woAnim;

    /// <summary>Descriptions with more characters than this are laid out as running text.</summary>
    public static int charCountTr = 100;

    static int lastAnswer = -1;

    Type type;
    ButtonS_UI[] buttons = [];
    Action<int>? callback;
    Action<int, int>? listCallback;
    int? backAnswer;

    public static bool isShown() => current && !current.isLeaving;

    /// <summary>The panel's size after the last layout.</summary>
    public static Vec2 Size => current ? current.panel.ShownSize : Vec2.Zero;

    /// <summary>Gets the number of every button that is pressed while this dialog is up.</summary>
    public static void SubscribeToButtonClick(Action<int> action) => Subscribe(action, null);

    /// <summary>The listener also gets the index of the chosen object, or -1.</summary>
    public static void SubscribeToButtonClick(Action<int, int> action) => Subscribe(null, action);

    /// <summary>Closes the dialog.</summary>
    public static void UnSubscribeToButtonClick() => Destroy();

    /// <summary>The back key gives this answer. Without one it closes the dialog, and nobody is told.</summary>
    public static void SetAnswerOfBackKey(int answer)
    {
        if (current) current.backAnswer = answer;
    }

    public static void GoBack()
    {
        if (current is { backAnswer: { } answer }) current.Answer(answer);
        else Destroy();
    }

    /// <summary>Shows a child who can't read which answer to take: its button is green and pulses.</summary>
    public static void PointOut(int answer)
    {
        if (current?.buttons.ElementAtOrDefault(answer) is not { } button) return;
        button.FadeButtonColor(ButtonColors.Green, 0);
        button.DoPingPong(0.25f, 0, doIcon: false);
    }

    /// <summary>For polling: returns once the number of the button that closed the dialog, otherwise -1.</summary>
    public static int ButtonsUpdate()
    {
        int answer = lastAnswer;
        lastAnswer = -1;
        return answer;
    }

    static void Subscribe(Action<int>? single, Action<int, int>? withObject)
    {
        if (current) (current.callback, current.listCallback) = (single, withObject);
    }

    protected override void OnFrame()
    {
        if (isLeaving || this != current) return;
        objectsView?.UpdateScrolling();
        if (Clock.Time >= popupEnd) LeaveAsPopup(true);
        // One answer a frame: the first may have closed the dialog, or asked something else.
        else if (Array.Find(buttons, b => b && b.IsUpCheckOnce) is { } pressed) Answer(pressed.Id);
    }

    void Answer(int id)
    {
        if (callback is not null) callback(id);
        else if (listCallback is not null) listCallback(id, SelectedItemNum);
        else
        {
            Destroy();
            lastAnswer = id;
        }
    }
}
