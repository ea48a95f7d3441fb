/*
 * Names both states of the label's Truncate flag for UiText's verticalOverflow.
 */
namespace Quendrix;

public enum VerticalWrapMode { Truncate, Overflow }
