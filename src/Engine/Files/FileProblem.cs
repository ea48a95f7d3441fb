namespace Quendrix.Engine;

public enum FileProblem { None, Missing, Refused, DiskFull, ReadOnly, Damaged, Other }
