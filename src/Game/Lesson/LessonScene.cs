namespace Quendrix;

public partial class LessonScene : QuendrixController
{
    /// <summary>The lesson that is open.</summary>
    public Lesson? lesson;
}
