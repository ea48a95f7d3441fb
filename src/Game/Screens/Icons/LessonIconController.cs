namespace Quendrix;

/// <summary>
/// One lesson's picture, title and state: on the home screen, among grouped lessons, in link dialogs and on the strip of a
/// previous version.
/// </summary>
public partial class LessonIconController : QuendrixController
{
    /// <summary>Unscaled, with the title. The object's origin is the middle of the picture.</summary>
    public const float Width = 204, Above = 94, Below = 124;

    const string WishesFileName = "WishedLessons.bytes";

    public Lesson lesson = null!;

    /// <summary>Null on an icon that is only to look at.</summary>
    public ButtonS? buttonScrt;

    /// <summary>Whether the lesson was on its way, and on the device, when the status was worked out.</summary>
    (bool IsComing, bool IsHere) download;

    public IconStatus Status { get; private set; }

    public IconPicture Picture { get; private set; } = null!;

    /// <param name="showLabel">Shows the partner's number of the lesson, in teacher mode.</param>
    /// <param name="longLabel">The label names the course too.</param>
    public static LessonIconController CreateInstance(SceneObject? parentTrf, Lesson lesson, Vec3 lpos = default, bool showTitle = true,
        bool showLabel = true, bool longLabel = false)
    {
        var icon = new SceneObject($"Lesson {lesson.number}", parentTrf) { LocalPosition = lpos }.Add<LessonIconController>();
        icon.lesson = lesson;
        icon.label = !showLabel ? "" : longLabel ? lesson.GetPartnerIdString : lesson.partnerLesson;
        icon.Build(showTitle);
        icon.buttonScrt = icon.Object.Add<ButtonS>();
        icon.buttonScrt.OnClickScaleValue = 1.07f;
        icon.buttonScrt.SubscribeOnButtonClick((int _) => icon.Tap());
        icon.Refresh();
        return icon;
    }

    /// <summary>Works out the status and the stars anew.</summary>
    public void Refresh()
    {
        download = DownloadState;
        SetStatus(CurrentStatus);
    }

    public void SetStatus(IconStatus status_)
    {
        Status = status_;
        ShowStatus();
    }

    public bool IsBeingDownloaded() => Status == IconStatus.BeingDownloaded;

    /// <summary>Leaves the picture and the title, and takes no taps any more.</summary>
    public void HideStatusObj()
    {
        Enabled = false;
        SetStatus(IconStatus.Available);
        marks?.Destroy();
        buttonScrt?.Destroy();
        buttonScrt = null;
    }

    /// <summary>The status of a published lesson that is not done.</summary>
    public IconStatus TrySetAvailable(int lessonScore)
    {
        if (!LessonLocks.IsOpen(lesson)) return IsSold && !lesson.WasDownloaded ? IconStatus.LockedNeedDownload : IconStatus.Locked;
        return lesson.WasDownloaded || lessonScore > 0 ? IconStatus.Available : IconStatus.NeedDownload;
    }

    protected override void OnFrame()
    {
        if (download != DownloadState) Refresh();
        if (IsBeingDownloaded()) ShowProgress((DownloadLessonAssetsController.ProgressOf(lesson) ?? 0) / 100);
    }

    (bool, bool) DownloadState => (DownloadLessonAssetsController.ProgressOf(lesson) != null, lesson.WasDownloaded);

    bool IsSold => !IsLessonLockedMode && lesson.price > 0;

    int Score => Scores.currLangScores.GetScoreByLessonNum(lesson.number);

    IconStatus CurrentStatus
    {
        get
        {
            if (!lesson.published) return Wishes().Contains(lesson.number) ? IconStatus.Bell : IconStatus.Soon;
            var status = TrySetAvailable(Score);
            if (status is IconStatus.Locked or IconStatus.LockedNeedDownload) return status;
            if (download is { IsComing: true, IsHere: false }) return IconStatus.BeingDownloaded;
            if (lesson.groupedLessons.Length > 0) return IconStatus.Grouped;
            return !lesson.isStickersScene && LessonLocks.IsDone(lesson) ? IconStatus.Done : status;
        }
    }

    /// <summary>The unpublished lessons that the child would like to have in this language.</summary>
    static List<int> Wishes()
    {
        Storage.DeSerealizeListInResult(WishesFileName, Settings.Language, out List<int> numbers);
        return numbers;
    }
}
