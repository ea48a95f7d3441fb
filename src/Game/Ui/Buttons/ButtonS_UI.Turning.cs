namespace Quendrix;

public partial class ButtonS_UI
{
    /// <summary>Lets the icon rotate between two angles.</summary>
    public RotateHandler SetRotateble(Vec3 firstPos, Vec3 secondPos, Ease easeType = Ease.InOutSine)
    {
        var handler = Object.GetOrAdd<RotateHandler>();
        handler.SetProp(IconSprite?.Object ?? Object.Find("icon") ?? Object, firstPos, secondPos, easeType);
        return handler;
    }

    public void RotateToFirst(float duration = 0.5f, bool toSecondAfterFirst = false) => Turning?.AnimToFirst(duration, toSecondAfterFirst);
    public void AnimToSecond(float duration = 0.5f) => Turning?.AnimToSecond(duration);

    RotateHandler? Turning
    {
        get
        {
            var handler = Object.Get<RotateHandler>();
            if (!handler) Log.Warning($"Try rotate button {_currentType}, but rotateHandler=null!");
            return handler;
        }
    }
}
