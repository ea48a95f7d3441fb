using Quendrix.Models.Tasks;
using Piece = Quendrix.TaskScripts.PictureWords.Piece;

namespace Quendrix.TaskScripts;

/// <summary>Words are spelled in pictures, each of which stands for its first letter. The child brings letters and pictures together.</summary>
public sealed partial class TaskFirstLetterScript : TaskScript
{
    const float LargestCard = 170, CubeSide = 60, RowDepth = -5, CubeDepth = -15, PlacedDepth = -6;

    /// <summary>The space between cards and between rows, in cards.</summary>
    const float CardGap = 0.07f, RowGap = 0.2f;
    const int PictureDraws = 3;

    readonly Dictionary<Piece, (SceneObject Object, Vec3 Home)> pieces = [];

    TaskFirstLetter task = null!;
    PictureWords rules = null!;
    float letterPicHeight, cubeScale;

    /// <summary>The scale at which a cube covers a picture.</summary>
    float ScaleL => 1.02f * letterPicHeight / CubeSide;

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskFirstLetter model) return;
        (task, rules) = (model, new(model.flChars));
        if (rules.Cubes is [])
        {
            Quit("No words found, quitting.");
            return;
        }
        var alphabet = Alphabet.GetByLanguage(Settings.Language);
        if (alphabet.UpdatedFromJson) LoadLetterTextures(alphabet);
        else LoadAlphabetJson(alphabet);
    }

    void LoadAlphabetJson(Alphabet alphabet) =>
        Storage.GetStringWithTs(Storage.GetAlphabetJsonPath(task.lesson.language), Alphabet.remoteTs, WhenLoaded<string?>(json =>
        {
            if (string.IsNullOrEmpty(json)) DownloadScript.DownloadFailedCheckNetworkMessage("no alphabets json", false);
            else alphabet.UpdateFromJson(json);
            LoadLetterTextures(alphabet);
        }).Invoke);

    /// <summary>A letter that comes again gets another picture where a few draws find one.</summary>
    void LoadLetterTextures(Alphabet alphabet)
    {
        List<string> paths = [];
        foreach (var cell in rules.Cells)
        {
            string Draw() => alphabet.GetRandomTexturePathForLetter(cell.letter.ToUpperInvariant()) ?? "";
            paths.Add(Enumerable.Range(0, PictureDraws).Select(_ => Draw()).FirstOrDefault(path => !paths.Contains(path)) ?? Draw());
        }
        LoadTaskAreas(_ => LoadPictures(paths, Build));
    }

    void Build(Picture?[] pictures)
    {
        if (!oWorkArea || !oWorkArea2 || !pictures.Any(picture => picture))
        {
            Quit(oWorkArea2 ? "No textures to load, quiting" : "Spelling from pictures needs two work areas.");
            return;
        }
        CreatePicWords(oWorkArea, rules.Cells.Zip(pictures).ToDictionary());
        CreateDraggableLetters(oWorkArea2);
        LoadResult();
        SetTask();
    }

    void CreatePicWords(SceneObject area, Dictionary<Piece, Picture?> pictures)
    {
        var room = TaskUtils.GetAreaSize(area) - new Vec2(2 * padding, 2 * padding);
        int rows = rules.Rows.Length;
        float widest = rules.Rows.Max(word => WordPicRowScript.WidthOf(word, CardGap));
        letterPicHeight = Math.Min(LargestCard, Math.Min(room.X / widest, room.Y / (rows + RowGap * (rows - 1))));
        foreach (var (i, word) in rules.Rows.Index())
        {
            float y = ((rows - 1) / 2f - i) * (1 + RowGap) * letterPicHeight;
            var row = new SceneObject($"h_word_{i}", area) { LocalPosition = new(0, y, RowDepth) }.Add<WordPicRowScript>();
            row.CreatePicLetters(word, cell => pictures[cell], letterPicHeight, CardGap);
            foreach (var (cell, card) in word.Zip(row.letterObjects)) pieces[cell] = (card, card.Position);
        }
    }

    void CreateDraggableLetters(SceneObject area)
    {
        var size = new Vec2(CubeSide, CubeSide);
        cubeScale = TaskUtils.SetGridFitInArea([.. rules.Cubes.Select(_ => size)], area, rules.Cubes.Length, 0, 0, out var places,
            new(padding, padding), new(10, 10));
        foreach (var (piece, place) in rules.Cubes.Zip(places))
        {
            var cube = Tiles.Wood($"letter_{piece.letter}", area, size, piece.letter, 0.65f * CubeSide).Object;
            cube.LocalPosition = ((Vec3)place).WithZ(CubeDepth);
            cube.LocalScale = new(cubeScale, cubeScale, 1);
            pieces[piece] = (cube, cube.Position);
        }
    }

    void SetLetterPos(Piece cube, Piece cell, float seconds)
    {
        PictureWords.Place(cube, cell);
        var o = pieces[cube].Object;
        o.KillTweens();
        o.MoveTo(pieces[cell].Home + new Vec3(0, 0, PlacedDepth), seconds);
        o.ScaleTo(new Vec2(ScaleL, ScaleL), seconds);
    }

    void CheckAllCorrect(bool isLoad)
    {
        SelectedAnswCount = rules.PlacedCount;
        NotifyOnNewAnswerGiven(rules.IsSolved, isLoad);
    }

    /// <summary>Earlier versions stored a task as solved with two equal letters on one picture, so a solved one is not read from its words.</summary>
    void LoadResult()
    {
        if (result is not TaskFirstLetterResult { words: [_, ..] words }) return;
        foreach (var cell in result.status == TaskResult.Status.Done ? rules.Cells : rules.FilledIn(words))
            SetLetterPos(rules.FreeCubeFor(cell)!, cell, seconds: 0);
        CheckAllCorrect(isLoad: true);
    }

    public override void SaveResult()
    {
        if (IsLoaded) SaveCurrentResult(new TaskFirstLetterResult(task.taskId) { words = rules.Words });
    }

    protected override void OnClickCheckMarkBtn() => SetDiamondsForSolving(diamondsRewardForFirstLetter);
}
