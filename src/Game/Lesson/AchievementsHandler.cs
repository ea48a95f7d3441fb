namespace Quendrix;

public partial class AchievementsHandler : QuendrixController;
