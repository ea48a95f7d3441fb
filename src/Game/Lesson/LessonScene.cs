namespace Quendrix;

public partial class LessonScene : QuendrixController;
