namespace Quendrix.TaskScripts;

/// <summary>Builds the memory cards, and turns them.</summary>
public sealed partial class TaskChooseAnswersImagePairsScript
{
    const float FlipSeconds = 0.3f, LargestTilt = 1.6f, CardDepth = -40, BackRim = 1.03f, LargestCell = 250;

    static readonly Color usualBack = Color.Parse("3BABA9");

    Sequence? flipCardsCo;

    protected override SceneObject GetAreaTemplates() => ItemSize(Vec2.One * 0.1f * TaskUtils.GetAreaSize(oWorkArea!).Y);

    protected override void SetAreasGridProperty(out Vec2 areaPadding, out Vec2 areaSpacing, out Color areasColor) =>
        (areaPadding, areaSpacing, areasColor) = (Or(itemsPadding, Vec2.One * padding), itemsSpacing, Color.White);

    protected override void CreateAnswersButtons(SceneObject? prefObj, SceneObject parentArea, Picture?[] textures, Picture?[]? bgTextures)
    {
        PlanSquareGrid(LargestCell);
        base.CreateAnswersButtons(prefObj, parentArea, textures, bgTextures);
        badge = new(parentArea, game, LessonResult.currentLessonResult?.GetTaskBestResult(task.taskId) ?? 0, Ink);
    }

    protected override float SetItemsToAreas(SceneObject? prefObj, Picture?[] textures, Color[] areasColors, string[] texts, bool isBgTextures)
    {
        int[] cards = [.. Enumerable.Range(0, answers.Count)];
        TaskUtils.MixInPlace(cards);
        HashSet<int> wordCards = game.TextMode ? [.. cards.DistinctBy(card => answers[card])] : [];
        foreach (var (i, card) in answerObjects.Index())
        {
            card.LocalPosition = card.LocalPosition.WithZ(CardDepth);
            card.Find("highlightSprite")?.Destroy();
            var face = card.Get<Sprite>()!;
            face.TryShow(isBgTextures ? $"bgimage_{i}" : "texture_stroke");
            face.Color = areasColors[i];
            var size = TaskUtils.GetAreaSize(card);
            if (textures[i] is { } picture && !wordCards.Contains(i)) AddPicture(card, size, picture);
            else AddWord(card, size, texts[i]);
            AddBack(card, size);
        }
        return -1;
    }

    static void AddPicture(SceneObject card, Vec2 size, Picture picture)
    {
        var image = TaskUtils.CreateSpriteQuad(picture, size - Vec2.One * padding, new SceneObject("Image", card), roundEdges: 0.2f);
        image.CropToFill();
        image.Object.LocalPosition = new(0, 2, -1);
    }

    void AddWord(SceneObject card, Vec2 size, string word)
    {
        var ground = card.Get<Sprite>()!.Color;
        var ink = ground == Color.White ? Ink : new(1 - ground.R, 1 - ground.G, 1 - ground.B);
        UTextCreate.CreateFitted(card, "AnswerCaption", word, size - Vec2.One * padding, new(0, 2, -1), maxSize: 40, ink).SetShadow(Color.Clear);
    }

    /// <summary>The back lies behind the face, so that whichever is nearer hides the other.</summary>
    void AddBack(SceneObject card, Vec2 size)
    {
        var back = TaskUtils.CreateSpriteFromCollection("CardBack", card, size * BackRim, "FrameCollection", "texture_stroke", border: 0.4f);
        back.Color = itemFontShadowColorDef.Or(usualBack);
        back.Object.LocalPosition = new(0, 0, 1);
        var pattern = Sprite.Create("Pattern", back.Object, Assets.Picture("Textures/cardBack")!);
        pattern.Size = Vec2.One * Math.Min(size.X, size.Y);
        pattern.Object.LocalPosition = new(0, 2, 1);
    }

    void FlipCard(int idx, bool faceup, bool carefully = false)
    {
        soundControl?.PlaySwipe();
        answerObjects[idx].KillTweens();
        answerObjects[idx].TurnLocallyTo(new(0, faceup ? 0 : 180, carefully ? 0 : Chance.Range(-LargestTilt, LargestTilt)), FlipSeconds);
    }

    void FlipAll(bool faceup)
    {
        flipCardsCo?.Stop();
        flipCardsCo = StartSequence(FlipCardsIE(faceup));
    }

    IEnumerator<Wait> FlipCardsIE(bool faceup)
    {
        foreach (int card in TaskUtils.RandomInt(answers.Count))
        {
            // A quick child has opened some already.
            if (!game.IsMatched(card) && card != game.First && card != game.Second) FlipCard(card, faceup, carefully: true);
            yield return Wait.Seconds(0.02);
        }
    }
}
