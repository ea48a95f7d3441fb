using System.Collections;

namespace Quendrix;

public static class ExtensionMethods
{
    /// <summary>Only blanks separate words.</summary>
    public static int WordCount(this string str) => str.Split(' ', StringSplitOptions.RemoveEmptyEntries).Length;

    public static string Truncate(this string value, int maxLength) => value.Length <= maxLength ? value : value[..maxLength];

    /// <summary>Arrays element by element: which comes first.</summary>
    public static int StructuralCompare<T>(this T a, T b) where T : IStructuralComparable =>
        a.CompareTo(b, StructuralComparisons.StructuralComparer);

    /// <summary>Arrays element by element, in the same order.</summary>
    public static bool StructuralEquals<T>(this T a, T b) where T : IStructuralEquatable =>
        a.Equals(b, StructuralComparisons.StructuralEqualityComparer);
}
