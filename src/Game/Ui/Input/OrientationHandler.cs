namespace Quendrix;

/// <summary>Lays the screen out again when it turned between upright and landscape.</summary>
public class OrientationHandler : Behaviour
{
    bool wasPortrait;

    public bool isEnable = true;

    event Action? OnChangeOrient;

    public void SubscribeOnChangeOrient(Action action) => OnChangeOrient += action;
    public void UnSubscribeOnChangeOrient(Action action) => OnChangeOrient -= action;

    public void InitScr()
    {
        QuendrixController.InitSafeArea();
        QuendrixController._NavigationBar?.InitObjs();
        OnChangeOrient?.Invoke();
    }

    protected override void OnFrame()
    {
        var isPortrait = Screen.Aspect < 1;
        if (!isEnable || isPortrait == wasPortrait) return;
        wasPortrait = isPortrait;
        InitScr();
    }
}
