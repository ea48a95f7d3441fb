/*
 * Lays the words of a task out as rows of letter tiles, one card for each line, and answers a
 * solved word with an effect. Once the pictures are there, SetAreas reads the lines, wraps them
 * unless the view shows images, and builds all cards at one common scale. The base class then
 * handles the dragging and calls OnDropped after each drop. Fill stores the words as one flat list
 * in row order, so a stored result fits however the lines were wrapped.
 */
using Quendrix.Models.Tasks;
using Quendrix.TaskScripts.UnjumbleLetters;
using static Quendrix.TaskScripts.UnjumbleLetters.WordRowScript2;

namespace Quendrix.TaskScripts;

/// <summary>Lines of words with mixed letters, each line on a card. In the images view each word has its picture.</summary>
public sealed class TaskUnjumbleLettersScript : LetterRowsScript
{
    // In the units of a row.
    const float Rim = 9, LineGap = 22, WordGap = 0.6f * Side, PictureSide = 1.5f * Side;

    JumbledWord[][] lines = [];

    /// <summary>
    /// In the images view line i belongs to image i, which both the card's picture and the
    /// voice-over rely on. Otherwise the text is read, or the word list when the text is empty, and
    /// lines without words drop out.
    /// </summary>
    public static JumbledWord[][] ReadWords(TaskUnjumble task) => task.view == TaskUnjumble.View.Images
        ? [.. task.fbImages.Select(WordsOf)]
        : JumbledWord.ReadLines(task.text != "" ? task.text.Split('\n') : task.words);

    static JumbledWord[] WordsOf(FbImage image) =>
        [.. image.word.Split(TextUtils.spaceNoBreake, StringSplitOptions.RemoveEmptyEntries).Select(word => new JumbledWord(word, isGiven: false))];

    protected override void SetAreas(Task.Area[] workAreas) => LoadPictures(task.fbImages.Select(image => image.imagePath), pictures =>
    {
        lines = ReadWords(task);
        if (task.view == TaskUnjumble.View.Images) task.AnswerStarsCount = lines.Sum(line => line.Length);
        // Stored words are matched by position alone, so with another word count the whole result
        // is ignored. Wrapping later leaves both the count and the order as they are.
        var stored = Stored?.words?.Length == lines.Sum(line => line.Length) ? Stored.words : null;
        var room = TaskUtils.GetAreaSize(oWorkArea!) - new Vec2(2, 2) * padding;
        if (task.view != TaskUnjumble.View.Images) WrapLines(room);
        CreateUnjambleLetterWords(room, pictures, stored);
        FinishRows(isRestored: stored is not null);
        SetTask();
    });

    static float WidthOf(JumbledWord[] line) => line.Sum(word => SizeOf(word).X + WordGap) - WordGap;

    /// <summary>Breaks the longest lines between their words until the tiles have their full size, or come as near to it as they can.</summary>
    void WrapLines(Vec2 room)
    {
        // Each try wraps the lines as they were written, not the result of the try before, or
        // early breaks would stay in at every smaller width.
        var written = lines;
        float widestWord = written.SelectMany(line => line).Max(word => SizeOf(word).X);
        // The width shrinks by half a Step and may end a little below the widest word, so that the
        // narrowest wrapping is tried too. Only a strictly larger scale replaces the lines, so
        // equal results keep the fewer breaks.
        for (float width = written.Max(WidthOf); width >= widestWord - Step && ScaleOf(lines, room) < 1; width -= Step / 2)
        {
            JumbledWord[][] wrapped = [.. written.SelectMany(line => Wrap(line, width))];
            if (ScaleOf(wrapped, room) > ScaleOf(lines, room)) lines = wrapped;
        }
    }

    static IEnumerable<JumbledWord[]> Wrap(JumbledWord[] line, float width)
    {
        // A line takes at least one word, even one wider than the width. If two of three words
        // fit, 0..2 is returned, then start becomes 2 and end 3, and 2..3 follows.
        for (int start = 0, end = 1; start < line.Length; start = end++)
        {
            while (end < line.Length && WidthOf(line[start..(end + 1)]) <= width) end++;
            yield return line[start..end];
        }
    }

    /// <param name="forPicture">What a picture adds to the size of each card.</param>
    static float ScaleOf(JumbledWord[][] lines, Vec2 room, Vec2 forPicture = default)
    {
        var card = CardSize(lines.Max(WidthOf), forPicture);
        // Each line counts a full LineGap, which leaves half a gap above the first card and below
        // the last. Four cards of 300 by 78 in a room of 600 by 400 give min(2, 600 / 300, 400 /
        // (4 * 100)) = 1.
        return Math.Min(LargestScale, Math.Min(room.X / card.X, room.Y / (lines.Length * (card.Y + LineGap))));
    }

    /// <summary>Pictures stand above their words, or beside them where that makes the tiles larger.</summary>
    void CreateUnjambleLetterWords(Vec2 room, Picture?[] pictures, string[]? stored)
    {
        Vec2 above = new(0, PictureSide + Rim), beside = new(PictureSide + Rim, PictureSide - Side);
        var forPicture = pictures is [] ? Vec2.Zero : ScaleOf(lines, room, above) >= ScaleOf(lines, room, beside) ? above : beside;
        float scale = ScaleOf(lines, room, forPicture), step = (CardSize(0, forPicture).Y + LineGap) * scale;
        foreach (var (i, line) in lines.Index())
        {
            // Cards with pictures are all of one width.
            var size = CardSize(pictures is [] ? WidthOf(line) : lines.Max(WidthOf), forPicture) * scale;
            var card = CreateCard($"line_{i}", oWorkArea!, size, new(0, step * ((lines.Length - 1) / 2f - i), -1)).Object;
            bool isBeside = forPicture.X > 0;
            // This is the left edge of the first word in unscaled units from the card's middle,
            // hence the division by scale. Words beside a picture end one Rim from the right edge;
            // others are centred, and lowered by half of what the picture adds.
            var next = new Vec2(isBeside ? size.X / 2 / scale - Rim - WidthOf(line) : -WidthOf(line) / 2, isBeside ? 0 : -forPicture.Y / 2);
            foreach (var word in line)
            {
                // The index is read before CreateRow adds its row, so it is this word's place in
                // the flat stored list.
                CreateRow(card, word, stored?[rows.Count], (next + new Vec2(SizeOf(word).X / 2, 0)) * scale, scale);
                next += new Vec2(SizeOf(word).X + WordGap, 0);
            }
            float inset = (Rim + PictureSide / 2) * scale;
            if (pictures.ElementAtOrDefault(i) is { } picture)
                AddPicture(card, picture, PictureSide * scale, isBeside ? new(inset - size.X / 2, 0, -1) : new(0, size.Y / 2 - inset, -1));
        }
    }

    static Vec2 CardSize(float lineWidth, Vec2 forPicture) =>
        forPicture + new Vec2(forPicture == Vec2.Zero ? lineWidth : Math.Max(PictureSide, lineWidth), Side) + new Vec2(2 * Rim, 2 * Rim);

    static void AddPicture(SceneObject card, Picture picture, float side, Vec3 place)
    {
        var sprite = Sprite.Create("wordImage", card, picture);
        // The longer side becomes the given side and the shape is kept: 400 by 200 with side 100
        // gives 100 by 50.
        sprite.Size = picture.Size * (side / Math.Max(picture.Size.X, picture.Size.Y));
        sprite.Object.LocalPosition = place;
    }

    protected override void OnDropped(WordRowScript2 row, bool isRight)
    {
        if (!isRight) return;
        row.EffectShow();
        Play(soundControl?.successClip);
        // The word is found by reference, so equal words in two lines aren't confused.
        int line = Array.FindIndex(lines, words => words.Contains(row.Word));
        if (lines[line].All(word => word.IsRight) && task.fbImages.ElementAtOrDefault(line) is { voiceOverPath: not "" and var voice })
            playVoiceover4Answer(voice);
    }

    protected override void Fill(TaskUnjumbleResult saved) => saved.words = [.. rows.Select(row => row.Word.Shown)];
}
