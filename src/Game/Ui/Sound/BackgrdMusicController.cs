namespace Quendrix;

public partial class BackgrdMusicController : QuendrixController;
