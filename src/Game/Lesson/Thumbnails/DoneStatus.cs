namespace Quendrix;

/// <summary>What the thumbnail and the marker of a task show.</summary>
public enum DoneStatus { Locked, Open, Viewed, Done }
