namespace Quendrix.Brivo2d;

/// <summary>A level object that can be clicked. Without an action of its own it opens the menu, where there is one.</summary>
public class ClickHelper : MCtrl
{
    Action? OnClick;

    public void SubscribeOnClick(Action callback) => OnClick = callback;

    protected override void OnPointerClick()
    {
        if (OnClick is not null) OnClick();
        else if (HasMenu) mainMenu!.Show(true);
    }
}
