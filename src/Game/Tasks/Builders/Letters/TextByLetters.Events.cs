namespace Quendrix;

// The events that the owner of a verse can subscribe to. Each has one listener.
public partial class TextByLetters
{
    Action? DoRunTask;
    Action<bool>? OnSetLetterSuccess;

    /// <summary>Called when another letter is selected, also by a touch, with its index and the widget's <see cref="id"/>.</summary>
    Action<int, int>? OnCurrLetterIdx;

    Action<SceneObject, bool, string, Color>? OnSetCharacterVisible;
    Action<SceneObject, Color, bool>? OnMarkLetterAsCorrect;
    Action<char>? OnSetLetterEffect;
    Action<bool, bool, int>? OnCheckAllCorrect;

    /// <summary>Called when the first letter is selected and the task may begin.</summary>
    public void SubscribeDoRunTask(Action callback) => DoRunTask = callback;

    /// <summary>Outside the default view: called when a letter flies off its tile, with the tile's new text.</summary>
    public void SubscribeOnSetCharacterVisible(Action<SceneObject, bool, string, Color> callback) => OnSetCharacterVisible = callback;

    /// <summary>Outside the default view: called for a right letter. The last value is true when the child has just typed it.</summary>
    public void SubscribeOnMarkLetterAsCorrect(Action<SceneObject, Color, bool> callback) => OnMarkLetterAsCorrect = callback;

    /// <summary>Called before a letter is filled in automatically.</summary>
    public void SubscribeOnSetLetterEffect(Action<char> callback) => OnSetLetterEffect = callback;

    /// <summary>Called with whether a typed letter is right, before its tile changes.</summary>
    public void SubscribeOnSetLetter(Action<bool> callback) => OnSetLetterSuccess = callback;

    /// <summary>Called with: whether all letters are right, whether the answer is a stored one, and how many letters are open.</summary>
    public void SubscribeOnCheckAllCorrect(Action<bool, bool, int> callback) => OnCheckAllCorrect = callback;
}
