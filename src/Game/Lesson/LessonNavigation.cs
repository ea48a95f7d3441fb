namespace Quendrix;

public partial class LessonNavigation : QuendrixController;
