/*
 * Chooses whether a text too wide for its container wraps or runs on.
 */
namespace Quendrix;

public enum HorizontalWrapMode { Wrap, Overflow }
