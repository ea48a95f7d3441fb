using System.Globalization;
using System.Runtime.CompilerServices;

namespace Quendrix.Engine;

public sealed partial class Json
{
    /// <summary>An empty object, to be filled: <c>new Json { ["ts"] = 5, ["words"] = Json.Array("a", "b") }</c>.</summary>
    public Json() : this(JsonKind.Object, new JsonMembers(4)) { }

    public static Json Array(params IEnumerable<Json> items) => new(JsonKind.Array, new List<Json>(items));

    internal static Json Of(JsonMembers members) => new(JsonKind.Object, members);
    internal static Json Of(List<Json> items) => new(JsonKind.Array, items);
    internal static Json NumberOf(string text) => new(JsonKind.Number, text);

    public static implicit operator Json(string? text) => text == null ? Null : new(JsonKind.Text, text);
    public static implicit operator Json(bool value) => value ? True : False;
    public static implicit operator Json(int value) => new(JsonKind.Number, null, value);
    public static implicit operator Json(long value) => new(JsonKind.Number, null, value);

    public static implicit operator Json(ulong value) =>
        value <= long.MaxValue ? (long)value : NumberOf(value.ToString(CultureInfo.InvariantCulture));

    // JSON has no word for "infinite" or "not a number".
    public static implicit operator Json(float value) =>
        float.IsFinite(value) ? NumberOf(value.ToString(CultureInfo.InvariantCulture)) : Null;

    public static implicit operator Json(double value) =>
        double.IsFinite(value) ? NumberOf(value.ToString(CultureInfo.InvariantCulture)) : Null;

    /// <summary>
    /// Raised for every member that is read, also a missing one. Tools learn this way which members a reader knows; it has no listener
    /// while the game is played.
    /// </summary>
    public static event Action<Json, string>? Asked;

    /// <summary>Hears of every value that is read as another kind than it is: "one" as a number, 1 as a switch, a group as a text.</summary>
    public static event Action<Json, JsonKind>? Misread;

    T MisreadAs<T>(JsonKind wanted, T fallback)
    {
        if (!IsText || (string)content! != "") Misread?.Invoke(this, wanted);
        return fallback;
    }

    /// <summary>A member. Setting keeps the place of one that is there; setting a missing node removes it.</summary>
    public Json this[string name]
    {
        get
        {
            Asked?.Invoke(this, name);
            return IsObject ? MemberList.Find(name) : Missing;
        }
        set
        {
            if (!IsObject) throw new InvalidOperationException($"\"{name}\" can't be set: this is no object, but {Kind}");
            if (value.Exists) MemberList.Set(name, value);
            else MemberList.Remove(name);
        }
    }

    public Json this[int index]
    {
        get => IsArray && (uint)index < (uint)ItemList.Count ? ItemList[index] : Missing;
        set => Changeable()[index] = value;
    }

    public void Add(Json item) => Changeable().Add(item);
    public void Insert(int index, Json item) => Changeable().Insert(index, item);
    public void RemoveAt(int index) => Changeable().RemoveAt(index);

    /// <summary>False when there was no such member.</summary>
    public bool Remove(string name) => IsObject && MemberList.Remove(name);

    /// <summary>A copy that shares nothing that can change.</summary>
    public Json Clone()
    {
        if (!IsObject && !IsArray) return this;
        RuntimeHelpers.EnsureSufficientExecutionStack();
        if (IsArray) return Of(ItemList.ConvertAll(item => item.Clone()));
        var members = new JsonMembers(Count);
        foreach (var (name, value) in MemberList) members.Add(new(name, value.Clone()));
        return Of(members);
    }

    List<Json> Changeable() => IsArray ? ItemList : throw new InvalidOperationException($"This is no array, but {Kind}");
}
