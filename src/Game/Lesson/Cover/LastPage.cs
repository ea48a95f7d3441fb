using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>
/// What the partner edition's last screen shows below its title: one large thing that comes next, with voice and hand at it, and
/// the cards of the extra games.
/// </summary>
sealed class LastPage : QuendrixController
{
    const float Gap = 12, CardShape = 1.3f, Paleness = 0.55f;
    const float HopHeight = 30, HopSeconds = 0.7f, HopDelay = 0.1f;

    /// <summary>Of an extra game's card. A wide screen has room for larger ones, whose captions are easier to read.</summary>
    static float WidestCard => landscape ? 216 : 168;
    static float WidestPaleCard => landscape ? 160 : 104;

    NextStep next = null!;
    Lesson lesson = null!;
    SceneObject? large, gameCard, menu;
    StickerButton? sticker;

    /// <summary>Where the large thing is.</summary>
    public Vec2 Middle { get; private set; }

    /// <param name="top">The upper edge of the room.</param>
    public static LastPage Create(SceneObject parent, Lesson lesson, NextStep next, float top, float bottom, float z)
    {
        var page = new SceneObject("LastPage", parent) { LocalPosition = new(0, 0, z) }.Add<LastPage>();
        (page.lesson, page.next) = (lesson, next);
        float rowHeight = page.AddGames(bottom);
        page.Middle = new(0, (top + bottom + rowHeight) / 2);
        page.AddLarge(new(0.86f * ScreenWidth, top - bottom - rowHeight));
        return page;
    }

    /// <summary>A row at the foot of the page. Returns the height that it takes.</summary>
    float AddGames(float bottom)
    {
        var games = next.Games;
        if (games is []) return 0;
        bool isPale = next.OpenTask is not null;
        float width = Math.Min(isPale ? WidestPaleCard : WidestCard, (0.92f * ScreenWidth + Gap) / games.Length - Gap), height = CardShape * width;
        menu = new SceneObject("Bonus Menu", Object) { LocalPosition = new(0, bottom + height / 2, 0) };
        foreach (var (i, game) in games.Index())
        {
            var place = new Vec3((i - (games.Length - 1) / 2f) * (width + Gap), 0, 0);
            var card = PictureCard.Create("Button_" + i, menu, new(width, height), place, Caption(game));
            card.ShowTask(game);
            if (NextStep.IsDone(game)) card.Tick();
            if (game == next.NextGame) gameCard = card.Object;
            OpenOnTap(card.Object, game);
            if (!isPale) continue;
            foreach (var visual in card.Object.GetAllBelow<Visual>()) visual.Alpha *= Paleness;
        }
        return height + 2 * Gap;
    }

    static string Caption(Task task) =>
        task.thumbnailTitle != "" ? Localization.TranslateIfKey(task.thumbnailTitle) : Localization.Translate(task.ThumbnailAlias);

    void OpenOnTap(SceneObject card, Task task)
    {
        var button = card.Add<ButtonS>();
        button.Id = lesson.GetIndexByTask(task);
        button.OnClickScaleValue = 1.08f;
        button.SubscribeOnButtonClick((int taskIdx) => _LessonNavigation!.GoToTask(taskIdx, true, true, TransitionMode.Norm, true));
    }

    void AddLarge(Vec2 room)
    {
        if (next.OpenTask is { } open) AddOpenTask(open, room);
        else if (next.Sticker is { } won) AddSticker(won, Math.Min(0.92f * room.Y, room.X));
        else AddLessonCard(room);
        large?.LocalScale = new(0.7f, 0.7f, 1);
        large?.ScaleTo(1, 0.5f).Ease(Ease.OutBack);
    }

    /// <summary>Adds the picture of an open task, and the star that the task will give.</summary>
    void AddOpenTask(Task open, Vec2 room)
    {
        float height = Math.Min(0.9f * room.Y, 0.92f * room.X * CardShape), width = height / CardShape;
        var card = PictureCard.Create("OpenTask", Object, new(width, height), Middle, Caption(open));
        card.ShowTask(open);
        OpenOnTap(large = card.Object, open);
        var corner = new SceneObject("star", card.Object) { LocalPosition = new(0.42f * width, 0.44f * height, -2) };
        ResultStar.Create(corner, 0, 0).Size = new Vec2(0.36f, 0.36f) * width;
        corner.LocalEulerAngles = new(0, 0, -8);
    }

    void AddSticker(LessonSticker won, float side)
    {
        sticker = StickerButton.Create(Object, won.Picture, side, Middle, isGrey: !next.IsStickerWon || next.IsStickerNew);
        large = sticker.Object;
        if (next.IsStickerWon) sticker.OpenAlbumOnTap(won);
        else
        {
            sticker.Button.SetNotScaleOnClick = sticker.Button.muteClickSound = true;
            sticker.Button.SubscribeOnDown(_ => LetGamesHop());
        }
    }

    /// <summary>The child was told to tap a picture, and took the grey sticker for it.</summary>
    void LetGamesHop()
    {
        foreach (var (i, card) in menu!.Children.Index())
            card.PunchPosition(new(0, HopHeight, 0), HopSeconds, swingsPerSecond: 3).Delay(i * HopDelay);
    }

    /// <summary>The lesson's picture, and the child's avatar before it.</summary>
    void AddLessonCard(Vec2 room)
    {
        float width = Math.Min(room.X, 0.95f * room.Y), height = 0.78f * width, foot = Middle.Y - room.Y / 2 + Gap;
        var card = PictureCard.Create("LessonCard", Object, new(width, height), new(0, foot + 0.6f * room.Y, 0));
        card.Object.LocalEulerAngles = new(0, 0, 2.5f);
        card.Load(lesson.imagePath != "" ? lesson.imagePath : lesson.iconPath);
        var stand = new SceneObject("Child", Object) { LocalPosition = new(-0.3f * width, Math.Max(foot, card.Object.LocalPosition.Y - 0.85f * height), -1) };
        RewardCharacter.Glad.Show(stand, new(0.55f * width, 0.75f * height));
    }

    /// <summary>Says what to tap.</summary>
    public IEnumerator<Wait> Speak()
    {
        if (next.IsStickerNew && sticker) sticker.TakeColours();
        yield return Wait.For(EncourageData.PlayNextEncourageIe(next.Voice));
    }

    /// <summary>The hand shows what to tap.</summary>
    public void PointOut()
    {
        var target = next.OpenTask is not null || next.IsStickerNew ? large : next.IsStickerWon ? null : gameCard;
        if (target is not null) HandHelper.PointAt(target);
        else _LessonNavigation!.AnimHelperToHome(0);
    }
}
