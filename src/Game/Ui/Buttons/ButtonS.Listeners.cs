namespace Quendrix;

// Of the three kinds of click listeners only the first that there are hears a click: by name, by type, by id.
public partial class ButtonS
{
    Listeners<Action<string>>? onClick, onLongClick, onDown;
    Listeners<Action<string, ButtonTypes>>? onClickType;
    Listeners<Action<int>>? onClickId;
    Listeners<Action<Vec2>>? onSwipe;

    public void SubscribeOnButtonClick(Action<string>? action) => (onClick ??= new()).Add(action);
    public void SubscribeOnButtonClick(Action<string, ButtonTypes>? action) => (onClickType ??= new()).Add(action);
    public void SubscribeOnButtonClick(Action<int>? action) => (onClickId ??= new()).Add(action);

    /// <summary>Called when the button was held for more than 1.3 seconds; the normal click follows.</summary>
    public void SubscribeOnButtonLongClick(Action<string>? action) => (onLongClick ??= new()).Add(action);

    public void SubscribeOnSwipe(Action<Vec2>? action) => (onSwipe ??= new()).Add(action);
    public void SubscribeOnDown(Action<string>? action) => (onDown ??= new()).Add(action);

    /// <summary>Removes a click listener. The type is that of its argument: string, ButtonTypes or int.</summary>
    public void UnSubscribeOnButtonClick(object? subscriber, Type type)
    {
        if (type == typeof(string)) onClick?.Remove(subscriber);
        else if (type == typeof(ButtonTypes)) onClickType?.Remove(subscriber);
        else if (type == typeof(int)) onClickId?.Remove(subscriber);
    }

    public void UnSubscribeOnButtonLongClick(object? subscriber) => onLongClick?.Remove(subscriber);
    public void UnSubscribeOnSwipe(object? subscriber) => onSwipe?.Remove(subscriber);
    public void UnSubscribeOnDown(object? subscriber) => onDown?.Remove(subscriber);

    void TellClick()
    {
        if (onClick?.Call is { } byName) byName(Object.Name);
        else if (onClickType?.Call is { } byType) byType(Object.Name, _currentType);
        else onClickId?.Call?.Invoke(Id);
    }
}
