namespace Quendrix;

public partial class CustomKeyboard
{
    /// <summary>The look of the letter keys; None is the system's own keyboard.</summary>
    public enum KeybType { None, ColoredCircle, WoodenSquare }
}
