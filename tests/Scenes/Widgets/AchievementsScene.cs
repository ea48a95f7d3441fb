using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>The table of badges with some earned and some begun, and the popup of a new one.</summary>
public sealed class AchievementsScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        foreach (var (name, progress) in new[] { ("pieceOfCake", 100), ("readBible", 100), ("sectionIntro", 66), ("musicLover", 20) })
            Installation.Preferences.SetFloat(name, progress);
        var handler = AchievementsHandler.InitAchievements();
        handler.ShowAchievements();
        AchievementPopup.Show(handler.Object, handler[AchievementsIds.ReadBible], () => { });
        ButtonS_UI.CreateButtonS(root, Vec3.Zero, ButtonTypes.Achievement).SubscribeOnButtonClick((string _) => handler.ShowAchievements());
    }
}
