namespace Quendrix;

public static class ButtonExtensions
{
    /// <summary>Gives a new button the name of its object, and what a click does.</summary>
    public static T Named<T>(this T button, string name, Action press) where T : ButtonS
    {
        button.Object.Name = name;
        button.SubscribeOnButtonClick((int _) => press());
        return button;
    }
}
