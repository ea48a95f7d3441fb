namespace Quendrix;

/// <summary>Mixed orders. Tasks never get the one that they had, if there is another.</summary>
public static partial class TaskUtils
{
    /// <summary>In place; from two elements on every one leaves its place.</summary>
    public static void ShuffleArray<T>(T[] arr)
    {
        for (int i = arr.Length - 1; i > 0; i--)
        {
            int j = Chance.Below(i);
            (arr[i], arr[j]) = (arr[j], arr[i]);
        }
    }

    /// <summary>Moves one element. The elements between the two places move up or down by one.</summary>
    public static void ShiftElement<T>(T[] array, int oldIndex, int newIndex)
    {
        var moved = array[oldIndex];
        if (newIndex < oldIndex) Array.Copy(array, newIndex, array, newIndex + 1, oldIndex - newIndex);
        else Array.Copy(array, oldIndex + 1, array, oldIndex, newIndex - oldIndex);
        array[newIndex] = moved;
    }

    /// <summary>The numbers from 0 in any order but their own.</summary>
    public static int[] RandomInt(int iCount)
    {
        if (iCount < 2) return [0];
        var order = Enumerable.Range(0, iCount).ToArray();
        MixInPlace(order);
        bool isUnchanged = order.Select((number, i) => number == i).All(same => same);
        if (isUnchanged) Array.Reverse(order);
        return order;
    }

    /// <summary>Into any order, their own included.</summary>
    public static void MixInPlace<T>(IList<T> items)
    {
        for (int k = items.Count; k > 1; k--)
        {
            int j = Chance.Below(k);
            (items[j], items[k - 1]) = (items[k - 1], items[j]);
        }
    }

    /// <summary>A copy in another order, which is reported when there is none.</summary>
    public static string[] RandomString(string[] strArr)
    {
        var mixed = Mix(strArr, attempts: 20);
        if (mixed.SequenceEqual(strArr))
            Dbg.LogDevWarning("The string array are not mixed !!!", "", "TaskUtils.RandomString");
        return mixed;
    }

    public static string RandomString(string strIn) => new(Mix(strIn.ToCharArray(), attempts: 10));

    static T[] Mix<T>(T[] items, int attempts)
    {
        if (items.Length < 2) return [.. items];
        T[] mixed;
        do mixed = [.. RandomInt(items.Length).Select(i => items[i])];
        while (mixed.SequenceEqual(items) && --attempts > 0);
        return mixed;
    }
}
