namespace Quendrix.Engine;

/// <summary>The members of a JSON object, in their order. Large ones get an index at the first look-up.</summary>
sealed class JsonMembers(int capacity) : List<KeyValuePair<string, Json>>(capacity)
{
    const int WorthAnIndex = 12;

    Dictionary<string, int>? index;

    public Json Find(string name)
    {
        var i = IndexOf(name);
        return i < 0 ? Json.Missing : this[i].Value;
    }

    public void Set(string name, Json value)
    {
        var i = IndexOf(name);
        if (i >= 0) this[i] = new(name, value);
        else
        {
            Add(new(name, value));
            index?.Add(name, Count - 1);
        }
    }

    public bool Remove(string name)
    {
        var i = IndexOf(name);
        if (i < 0) return false;
        RemoveAt(i);
        index = null;
        return true;
    }

    int IndexOf(string name)
    {
        if (Count > WorthAnIndex) return (index ?? BuildIndex()).GetValueOrDefault(name, -1);
        for (var i = 0; i < Count; i++)
            if (this[i].Key == name) return i;
        return -1;
    }

    // Several threads may read one tree: the index is shown to the others only when it is whole.
    Dictionary<string, int> BuildIndex()
    {
        var built = new Dictionary<string, int>(Count, StringComparer.Ordinal);
        for (var i = 0; i < Count; i++) built[this[i].Key] = i;
        return index = built;
    }
}
