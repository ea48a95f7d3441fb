namespace Quendrix;

public partial class LogConsole : Behaviour;
