/*
 * Tells what a node holds; Missing, the zero value, marks absence.
 */
namespace Quendrix.Engine;

public enum JsonKind : byte { Missing, Null, Bool, Number, Text, Array, Object }
