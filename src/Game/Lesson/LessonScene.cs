namespace Quendrix;

public partial class LessonScene : QuendrixController
{
    /// <summary>The lesson that is open.</summary>
    public Lesson? lesson;

    /// <summary>The task and what follows it wait: somebody is asked something.</summary>
    public bool IsPaused { get; private set; }

    public void SetPauseTaskAndNavi(bool value) => IsPaused = value;
}
