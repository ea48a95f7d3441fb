namespace Quendrix.Engine;

/// <summary>The numbers are stored in log files.</summary>
public enum LogKind { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 }
