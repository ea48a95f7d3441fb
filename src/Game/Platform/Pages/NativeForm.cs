namespace Quendrix;

/// <summary>A page that is made of the game's own widgets. It needs no download and is loaded as soon as it is built.</summary>
public abstract class NativeForm : QuendrixController, IWebPage
{
    readonly List<QenInputText> inputs = [];
    Action<string>? onMessage;

    public void Load(SceneObject holder, Vec2 size, Action onLoaded, Action<string> onMessage)
    {
        this.onMessage = onMessage;
        Build(size);
        onLoaded();
    }

    public void Evaluate(string script)
    {
        var (function, text) = PageScript.Read(script);
        Run(function, text);
    }

    /// <summary>Builds the form around the origin of its object.</summary>
    protected abstract void Build(Vec2 size);

    /// <summary>Handles a call from the game.</summary>
    protected virtual void Run(string function, string text) { }

    /// <summary>Sends a message to the game; an empty one means failure.</summary>
    protected void Send(string message) => onMessage?.Invoke(message);

    /// <param name="top">The height of the field's upper edge.</param>
    protected QenInputText AddField(string name, Vec2 size, float top, string placeholder, QenInputText.Flag flags = QenInputText.Flag.None)
    {
        var alignment = flags.HasFlag(QenInputText.Flag.Multiline) ? TextAlignment.UpperLeft : TextAlignment.MiddleLeft;
        var input = QenInputText.CreateNewObj(name, Object, size, new(0, top, -2), alignment, flags: flags);
        input.SetColorScheme(ColorUtils.quendrixColors[QuendrixColors.TextDefault], ColorUtils.Sand);
        input.DummyText = placeholder;
        inputs.Add(input);
        return input;
    }

    protected override void OnFrame()
    {
        foreach (var input in inputs) input.UpdateInputText();
    }
}
