namespace Quendrix.Brivo2d;

/// <summary>A picture at the top of the screen with a number to its left.</summary>
public abstract class CounterPanel : MCtrl
{
    protected IQenText CreateNumber()
    {
        var number = UTextCreate.CreateUiTextGO(Object, "ScoreText");
        number.Init(new(3, 1), 1, Color.White, "", TextAlignment.MiddleRight, new(1, 0.5f));
        number.fontStyle = FontStyle.Bold;
        number.gameObj.LocalPosition = new(-0.9f, 0.1f, 2);
        return number;
    }

    protected static bool Exists([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] IQenText? number) => number is not null && number.gameObj;

    protected static void PlayOuch() => PlayOneShot(audioClips ? audioClips.clip_Ouch : null);
}
