namespace Quendrix;

// Each has one listener.
public partial class TextByLetters
{
    Action? DoRunTask;
    Action<bool>? OnMarkCurrentItem, OnSetLetterSuccess;
    Action<int>? OnMarkId;
    Action<int, int>? OnCurrLetterIdx;
    Action<SceneObject, bool, string, Color>? OnSetCharacterVisible;
    Action<SceneObject, Color, bool>? OnMarkLetterAsCorrect;
    Action<char>? OnSetLetterEffect;
    Action<bool, bool, int>? OnCheckAllCorrect;

    /// <summary>The first letter is chosen: the task may begin.</summary>
    public void SubscribeDoRunTask(Action callback) => DoRunTask = callback;

    /// <summary>The first letter is blank and is to be marked.</summary>
    public void SubscribeOnMarkCurrentItem(Action<bool> callback) => OnMarkCurrentItem = callback;

    /// <summary>The word of the first letter.</summary>
    public void SubscribeOnMarkId(Action<int> callback) => OnMarkId = callback;

    /// <summary>Another letter was chosen, be it by a touch: its place, and the widget's <see cref="id"/>.</summary>
    public void SubscribeOnCurrLetterIdx(Action<int, int> callback) => OnCurrLetterIdx = callback;

    /// <summary>Outside the default view: a letter sets off, and its tile gets this text.</summary>
    public void SubscribeOnSetCharacterVisible(Action<SceneObject, bool, string, Color> callback) => OnSetCharacterVisible = callback;

    /// <summary>Outside the default view: a letter is right. The last value tells whether the child did it just now.</summary>
    public void SubscribeOnMarkLetterAsCorrect(Action<SceneObject, Color, bool> callback) => OnMarkLetterAsCorrect = callback;

    /// <summary>A letter is about to write itself.</summary>
    public void SubscribeOnSetLetterEffect(Action<char> callback) => OnSetLetterEffect = callback;

    /// <summary>A letter was written, and whether it is right. Comes before its tile changes.</summary>
    public void SubscribeOnSetLetter(Action<bool> callback) => OnSetLetterSuccess = callback;

    /// <summary>Whether all is right, whether that is only a stored answer, and how many letters are open.</summary>
    public void SubscribeOnCheckAllCorrect(Action<bool, bool, int> callback) => OnCheckAllCorrect = callback;
}
