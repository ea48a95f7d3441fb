using Quendrix.Models.Tasks;
using Quendrix.TaskScripts.UnjumbleLetters;
using static Quendrix.TaskScripts.UnjumbleLetters.WordRowScript2;

namespace Quendrix.TaskScripts;

/// <summary>Lines of words with mixed letters, each line on a card. In the images view each word has its picture.</summary>
public sealed class TaskUnjumbleLettersScript : LetterRowsScript
{
    // In the units of a row.
    const float Rim = 9, LineGap = 22, WordGap = 0.6f * Side, PictureSide = 2.2f * Side;

    JumbledWord[][] lines = [];

    public static JumbledWord[][] ReadWords(TaskUnjumble task) => task.view == TaskUnjumble.View.Images
        ? [.. task.fbImages.Select(image => new[] { new JumbledWord(image.word, isGiven: false) })]
        : JumbledWord.ReadLines(task.text != "" ? task.text.Split('\n') : task.words);

    protected override void SetAreas(Task.Area[] workAreas) => LoadPictures(task.fbImages.Select(image => image.imagePath), pictures =>
    {
        lines = ReadWords(task);
        if (task.view == TaskUnjumble.View.Images) task.AnswerStarsCount = lines.Length;
        var stored = Stored?.words?.Length == lines.Sum(line => line.Length) ? Stored.words : null;
        CreateUnjambleLetterWords(TaskUtils.GetAreaSize(oWorkArea!) - new Vec2(4, 2) * padding, pictures, stored);
        FinishRows(isRestored: stored is not null);
        SetTask();
    });

    static float WidthOf(JumbledWord[] line) => line.Sum(word => SizeOf(word).X + WordGap) - WordGap;

    /// <summary>Pictures stand above their words, or beside them where that makes the tiles larger.</summary>
    void CreateUnjambleLetterWords(Vec2 room, Picture?[] pictures, string[]? stored)
    {
        Vec2 above = new(0, PictureSide + Rim), beside = new(PictureSide + Rim, PictureSide - Side);
        var forPicture = pictures is [] ? Vec2.Zero : ScaleWith(above) >= ScaleWith(beside) ? above : beside;
        float scale = ScaleWith(forPicture), step = (CardSize(lines[0], forPicture).Y + LineGap) * scale;
        foreach (var (i, line) in lines.Index())
        {
            var size = CardSize(line, forPicture) * scale;
            var card = CreateCard($"line_{i}", oWorkArea!, size, new(0, step * ((lines.Length - 1) / 2f - i), -1)).Object;
            bool isBeside = forPicture.X > 0;
            var next = new Vec2(isBeside ? size.X / 2 / scale - Rim - WidthOf(line) : -WidthOf(line) / 2, isBeside ? 0 : -forPicture.Y / 2);
            foreach (var word in line)
            {
                CreateRow(card, word, stored?[rows.Count], (next + new Vec2(SizeOf(word).X / 2, 0)) * scale, scale);
                next += new Vec2(SizeOf(word).X + WordGap, 0);
            }
            float inset = (Rim + PictureSide / 2) * scale;
            if (pictures.ElementAtOrDefault(i) is { } picture)
                AddPicture(card, picture, PictureSide * scale, isBeside ? new(inset - size.X / 2, 0, -1) : new(0, size.Y / 2 - inset, -1));
        }

        float ScaleWith(Vec2 extra) => Math.Min(LargestScale, Math.Min(room.X / lines.Max(line => CardSize(line, extra).X),
            room.Y / (lines.Length * (CardSize(lines[0], extra).Y + LineGap))));
    }

    /// <summary>Cards with pictures are all of one width.</summary>
    Vec2 CardSize(JumbledWord[] line, Vec2 forPicture) => forPicture
        + new Vec2(forPicture == Vec2.Zero ? WidthOf(line) : Math.Max(PictureSide, lines.Max(WidthOf)), Side) + new Vec2(2 * Rim, 2 * Rim);

    static void AddPicture(SceneObject card, Picture picture, float side, Vec3 place)
    {
        var sprite = Sprite.Create("wordImage", card, picture);
        sprite.Size = picture.Size * (side / Math.Max(picture.Size.X, picture.Size.Y));
        sprite.Object.LocalPosition = place;
    }

    protected override void OnDropped(WordRowScript2 row, bool isRight)
    {
        if (!isRight) return;
        row.EffectShow();
        Play(soundControl?.successClip);
        if (task.fbImages.ElementAtOrDefault(rows.IndexOf(row)) is { voiceOverPath: not "" and var voice }) playVoiceover4Answer(voice);
    }

    protected override void Fill(TaskUnjumbleResult saved) => saved.words = [.. rows.Select(row => row.Word.Shown)];
}
