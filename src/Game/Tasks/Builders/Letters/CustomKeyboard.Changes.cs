namespace Quendrix;

public partial class CustomKeyboard
{
    const float ShrinkSeconds = 0.2f, GrowSeconds = 0.4f, GoneScale = 0.01f;

    /// <summary>When set, the keys in the row and column of each typed letter swap places.</summary>
    public bool UpdateRowColumn { private get; set; }

    /// <summary>Highlights the key of a letter that is filled in automatically.</summary>
    public void BurstLetterColor(char cLetter)
    {
        if (coloredLettersObjs.FirstOrDefault(key => IsShown(key) && TextOf(key).text.StartsWith(cLetter)) is { } key) Change(key, NextLetter(key));
    }

    void Change(SceneObject key)
    {
        if (UpdateRowColumn) MixRowAndColumn(key);
        else Change(key, NextLetter(key));
    }

    /// <summary>A key keeps its letter, unless another key has it too: then it gets a random one.</summary>
    string NextLetter(SceneObject key)
    {
        string own = LetterOf(key);
        bool isElsewhere = coloredLettersObjs.Any(other => other != key && IsShown(other) && LetterOf(other) == own);
        return isNewLetterRandom && isElsewhere ? $"{strABC[Chance.Below(strABC.Length)]}" : own;
    }

    void MixRowAndColumn(SceneObject pressed)
    {
        SceneObject[] keys = [.. coloredLettersObjs.Where(key => IsShown(key)
            && (IsNear(key.LocalPosition.X, pressed.LocalPosition.X) || IsNear(key.LocalPosition.Y, pressed.LocalPosition.Y)))];
        string[] letters = [.. keys.Select(LetterOf)];
        TaskUtils.ShuffleArray(keys);
        for (int i = 0; i < keys.Length; i++) Change(keys[i], letters[i]);

        static bool IsNear(float a, float b) => Math.Abs(a - b) < 1;
    }

    static string LetterOf(SceneObject key) => key.Get<ItemAnim>()!.text;

    /// <summary>The key shrinks away and comes back with its new letter and colour.</summary>
    void Change(SceneObject key, string letter)
    {
        var item = key.Get<ItemAnim>()!;
        item.text = letter;
        key.KillTweens();
        new TweenSequence()
            .Append(key.ScaleTo(GoneScale * scaleColoredButton, ShrinkSeconds).Ease(Ease.InQuad))
            .Call(() =>
            {
                if (isKeyColorIndexing) item.SetColorScore_8(colorIdx >= 0 ? colorIdx : Chance.Below(8), ItemAnim.ScoreObjType.Bubble);
                TextOf(key).text = item.text;
            })
            .Append(key.ScaleTo(scaleColoredButton, GrowSeconds).Ease(Ease.OutBack));
    }
}
