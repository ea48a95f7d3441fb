namespace Quendrix;

public partial class ButtonS : QuendrixController;
