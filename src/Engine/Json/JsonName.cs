namespace Quendrix.Engine;

/// <summary>The name of members while a text is read: an entry in the parser's table, shared by all that bear it.</summary>
sealed class JsonName(string text, int hash)
{
    public static readonly JsonName None = new("", 0);

    public readonly string Text = text;
    public readonly int Hash = hash;
    public JsonName? Next;

    // The object that last took a member of this name, and the place it got there: this is how doubles are found.
    public int SeenIn, Place;
}
