/*
 * Names the axes as single bits, equal to TweenProperty's X, Y and Z.
 */
namespace Quendrix.Engine;

public enum Axis { X = 1, Y = 2, Z = 4 }
