namespace Quendrix;

/// <summary>Will show developers the log on the screen. So far it shows nothing.</summary>
public partial class LogConsole : Behaviour;
