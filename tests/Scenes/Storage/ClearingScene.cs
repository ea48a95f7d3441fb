namespace Quendrix.Scenes;

/// <summary>Parents make room on the device: the panel measures for a moment, and then clears what they let it.</summary>
public sealed class ClearingScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        if (!Localization.IsLanguagesInit) Localization.UpdateLangugesJson(Assets.Text("texts/languages")!, false);
        Localization.SafeInit("", "", 0);
        for (int number = 101; number < 700; number++) Lesson.SetLessonSizeToDict(number, 1_300_000);
        ClearAssets.CreateInstance(null).ShowClearCacheDialog();
    }
}
