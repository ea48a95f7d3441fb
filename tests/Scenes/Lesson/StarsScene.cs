using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Result stars from empty to full, the markers of tasks, and rows to rate with.</summary>
public sealed class StarsScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        for (int i = 0; i < 4; i++)
        {
            var star = ResultStar.Create(root, i / 3f, i * 4);
            star.Size = new(130, 130);
            star.Object.LocalPosition = new(130 * i - 195, 330, 0);
        }
        WhiteFrame.Create(root, new(340, 270), padding).Object.LocalPosition = new(0, -60, 1);
        DoneStatus[] statuses = [DoneStatus.Done, DoneStatus.Viewed, DoneStatus.Locked];
        for (int i = 0; i < statuses.Length; i++) ScoreMarker.Create(root, i, new(90 * i - 90, 170), 80, Color.White).Show(statuses[i], 2);
        foreach (var (value, y) in ((float, float)[])[(0, 20), (0.5f, -60), (1, -140)])
        {
            var rating = Rating.Create(root, new(270, 49), ColorUtils.quendrixColors[QuendrixColors.Brown]);
            rating.Object.LocalPosition = new(0, y, 0);
            rating.RatingValue = value;
        }
    }
}
