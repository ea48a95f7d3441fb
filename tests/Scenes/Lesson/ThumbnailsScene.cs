using Quendrix.Models.Tasks;

namespace Quendrix.Scenes;

/// <summary>The thumbnails of the pause menu in each status, and the classic ones below them.</summary>
public sealed class ThumbnailsScene : UiScene
{
    static readonly (string Type, DoneStatus Status)[] cards =
        [("crossword", DoneStatus.Done), ("find_words", DoneStatus.Viewed), ("colorize_image", DoneStatus.Locked)];

    protected override void Show(SceneObject root)
    {
        var size = new Vec2(160, 232);
        for (int i = 0; i < cards.Length; i++)
        {
            var classic = TaskUtils.ClassicThumbnail(Templates.Load(TaskThumbnailController.TemplatePath)!, "classic_" + i, root, size);
            Fill(TaskUtils.NewThumbnail("new_" + i, root, size), i, size, 340);
            Fill(classic, i, size, 0);
            classic.SetDarkenedEffect(i == 0);
        }
    }

    static void Fill(TaskThumbnailControllerBase thumbnail, int place, Vec2 size, float top)
    {
        var task = TaskTypes.Create(cards[place].Type)!;
        task.points = place + 1;
        task.AnswerStarsCount = 3;
        thumbnail.Object.LocalPosition = new((place - 1) * 174, top, -5);
        thumbnail.Initialize(size, task, isAnswerItems: place == 1, place);
        thumbnail.SetItem(size, isVisible: true);
        thumbnail.SetStatus(cards[place].Status);
        thumbnail.EffectOnCurrentSelect(place == 1);
    }
}
