namespace Quendrix.TaskScripts;

// The gems, and which letters they show.
public sealed partial class TaskMemorizeKeyVersePhraseScript
{
    const int UsualCells = 30, WordsAhead = 3, GemColors = 8;
    const float WidestShape = 1.2f;

    static readonly Vec2 cellGap = new(4, 4), groundSize = new(68, 68), flashSize = new(116, 116);

    static readonly string[] rudeWords =
        ("ANAL ANUS ARSE ASS BITCH COCK COON CRAP CUM CUNT DICK FAG FART FUCK PEE PISS POO PRICK RAPE SEX SHIT SLUT TIT TURD TWAT WANK WHORE "
        + "ANO CACA CAGA COÑO CULO JODE MIERDA PEDO PENE POLLA PUTA PUTO TETA").Split(' ');

    PhraseGrid grid = null!;

    /// <summary>The verse's letters, each once.</summary>
    string[] strABC = [];

    /// <summary>The next word to lay.</summary>
    int idxFillWord;

    protected override SceneObject[] CreateGrid(SceneObject area, out int columns)
    {
        var room = TaskUtils.GetAreaSize(area) * new Vec2(0.95f, 1);
        room = room.WithX(Math.Min(room.X, WidestShape * room.Y));
        var (usualColumns, usualRows) = TaskUtils.GetSimpleOptColRowCount(room, UsualCells);
        grid = new(usualColumns, usualRows, WordLengthMax);
        columns = grid.Columns;

        string[] verse = [.. words.Words.SelectMany(word => word.Letters)];
        strABC = [.. verse.Distinct()];
        string[] letters =
            [.. Enumerable.Range(0, grid.Columns * grid.Rows).Select(i => i < verse.Length ? verse[i] : strABC[i % strABC.Length])];
        TaskUtils.MixInPlace(letters);
        coloredLettersObjs = CreateCells(area, room, letters, columns, cellGap);
        foreach (var gem in coloredLettersObjs)
        {
            SetGemColor(gem, Chance.Below(WordColors));
            // The dark letter needs a light ground on the darker gems.
            var ground = TaskUtils.CreateSpriteFromCollection("ground", gem, groundSize, "FrameCollection", "128x128_circle");
            (ground.Object.LocalPosition, ground.Color) = (new(0, 0, -0.5f), Color.White.WithAlpha(0.6f));
            var flash = TaskUtils.CreateSpriteFromCollection("flash", gem, flashSize, "TraceCollection", "flash");
            (flash.Object.LocalPosition, flash.Enabled) = (new(0, 0, -1), false);
        }
        FillWords();
        return coloredLettersObjs;
    }

    int WordLengthMax => words.Words.Max(word => word.Letters.Count);

    static Sprite FlashOf(SceneObject gem) => gem.Find("flash")!.Get<Sprite>()!;

    static void SetGemColor(SceneObject gem, int color) => ItemOf(gem).SetColorScore_8(color, ItemAnim.ScoreObjType.Gem, setColorDef: true);

    /// <summary>Words are laid in their order, so the next one to find always gets room: at the latest when the grid is empty.</summary>
    void FillWords()
    {
        idxFillWord = Math.Max(idxFillWord, words.Found);
        while (idxFillWord < Math.Min(words.Found + WordsAhead, words.Words.Count) && FillNewWordInGrid(idxFillWord)) idxFillWord++;
        AvoidRudeWords();
    }

    /// <summary>Gems between the verse's words get other letters while they spell a rude one, straight or round one corner.</summary>
    void AvoidRudeWords()
    {
        // Rows are counted as one longer, so that no word runs on into the next one.
        int width = grid.Columns + 1;
        char LetterAt(int place) => place % width < grid.Columns
            && coloredLettersObjs.ElementAtOrDefault(place - place / width) is { } gem ? ItemOf(gem).text[0] : ' ';
        var rude = from word in rudeWords
                   from start in Enumerable.Range(0, width * grid.Rows)
                   where LetterAt(start) == word[0]
                   from step in (int[])[1, width]
                   from next in (int[])[step, width + 1 - step, step - width - 1]
                   from corner in Enumerable.Range(1, word.Length - 1)
                   let path = word.Select((_, i) => start + step * Math.Min(i, corner) + next * Math.Max(0, i - corner))
                   where path.Select(LetterAt).SequenceEqual(word)
                   from place in path
                   select place - place / width;
        for (int tries = 0; tries < 100 && rude.FirstOrDefault(grid.IsFree, -1) is >= 0 and var cell; tries++)
            SetCellLetter(coloredLettersObjs[cell], strABC[Chance.Below(strABC.Length)]);
    }

    bool FillNewWordInGrid(int word)
    {
        var letters = words.Words[word].Letters;
        if (grid.Lay(word, letters.Count) is not { } path)
        {
            ReportNoRoom();
            return false;
        }
        int color = Chance.Below(GemColors);
        foreach (var (cell, letter) in path.Zip(letters))
        {
            SetCellLetter(coloredLettersObjs[cell], letter);
            SetGemColor(coloredLettersObjs[cell], color);
        }
        return true;
    }

    void ReportNoRoom()
    {
        Dbg.Log("Don't find path for fill word!!!");
        Main.SendEvent("fillNewWordInGrid", new Dictionary<string, object>
        {
            // One search tries every line.
            ["tryCount"] = 1,
            ["letterRowCount"] = grid.Rows,
            ["letterColumCount"] = grid.Columns,
            ["wordLengthMax"] = WordLengthMax,
            ["wordsCount"] = words.Words.Count,
        });
    }

    /// <summary>A gem gets another colour, and another letter unless it is the only one with its own.</summary>
    void Refill(SceneObject gem)
    {
        if (coloredLettersObjs.Any(other => other != gem && ItemOf(other).text == ItemOf(gem).text))
            SetCellLetter(gem, strABC[Chance.Below(strABC.Length - 1)]);
        SetGemColor(gem, Chance.Below(WordColors));
        gem.LocalScale = 0.2f * scaleColoredButton * Vec3.One;
        gem.ScaleTo(scaleColoredButton, 0.3f).Ease(Ease.OutBack);
    }
}
