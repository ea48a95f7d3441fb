/*
 * Builds a tree from one text by recursive descent, moving a single cursor, at, from front to
 * back. Parse reads one root value and insists that nothing follows; ReadValue picks a reader by
 * the next character, and the readers for objects and arrays call it again for what they hold.
 * Finished children wait on a stack shared by the open containers until their container closes and
 * cuts its part off. Names of members go through a hash table, so repeated ones share a string.
 * Bad input ends in a JsonParseException made by Problem. An instance serves one call of Parse, as
 * nothing rewinds the cursor.
 */
using System.Globalization;

namespace Quendrix.Engine;

/// <summary>Reads a text into a tree of nodes. Line feeds and tabs inside a text are forgiven, nothing else is.</summary>
ref struct JsonParser
{
    // Far deeper than any lesson, and still far from the end of a worker thread's stack.
    const int DeepestNesting = 500;
    /// <summary>
    /// Whole numbers 0 to 255 share their nodes, which works because number nodes never change.
    /// </summary>
    const int SmallNumbers = 256;

    static readonly Json[] small = MakeSmallNumbers();

    readonly ReadOnlySpan<char> text;
    /// <summary>
    /// The index of the next unread character, and the count of containers now open.
    /// </summary>
    int at, depth;

    // What the open objects and arrays hold so far; each takes its part from the end when it closes.
    Json[] values = new Json[64];
    /// <summary>
    /// Runs parallel to values, index by index; items of arrays carry JsonName.None here.
    /// </summary>
    JsonName[] names = new JsonName[64];
    int pending;

    // A few dozen names make up nearly all members: each becomes one string only.
    JsonName?[] known = new JsonName?[128];
    /// <summary>
    /// closedObjects doubles as a stamp: it is raised before use, so the SeenIn of a new name, 0,
    /// matches no object.
    /// </summary>
    int knownCount, closedObjects;

    public JsonParser(string text) => this.text = text;

    public Json Parse()
    {
        if (text.StartsWith("\uFEFF")) at = 1;
        var root = ReadValue();
        // Next gives '\0' for the end and for a real NUL character alike; the position tells them
        // apart.
        if (Next() != '\0' || at < text.Length) throw Problem("Something follows the end");
        return root;
    }

    Json ReadValue()
    {
        switch (Next())
        {
            case '{': return ReadObject();
            case '[': return ReadArray();
            case '"': return ReadText();
            case 't': return ReadWord("true", Json.True);
            case 'f': return ReadWord("false", Json.False);
            case 'n': return ReadWord("null", Json.Null);
            case '-' or (>= '0' and <= '9'): return ReadNumber();
            default: throw Problem("A value is missing");
        }
    }

    Json ReadObject()
    {
        Enter();
        // Inner containers push above this mark and fall back before they return, so at the close
        // everything from here on belongs to this object.
        var first = pending;
        // An empty object is accepted only here. After a comma the loop demands a quote, so
        // {"a":1,} fails.
        if (Next() == '}') at++;
        else
            while (true)
            {
                if (Next() != '"') throw Problem("The name of a member is missing");
                var name = ReadName();
                if (Next() != ':') throw Problem("\":\" is missing");
                at++;
                // The value is read in full before it is pushed; by then inner containers have
                // given up their entries, and it lands right behind its siblings.
                Push(ReadValue(), name);
                if (Closes('}')) break;
            }
        depth--;
        return Json.Of(TakeMembers(first));
    }

    Json ReadArray()
    {
        Enter();
        var first = pending;
        if (Next() == ']') at++;
        else
            while (true)
            {
                Push(ReadValue(), JsonName.None);
                if (Closes(']')) break;
            }
        depth--;
        var items = new List<Json>(pending - first);
        items.AddRange(values.AsSpan(first, pending - first));
        pending = first;
        return Json.Of(items);
    }

    /// <summary>
    /// Expects the cursor on the opening bracket and steps over it. Level 500 still passes, 501
    /// throws, which bounds the recursion.
    /// </summary>
    void Enter()
    {
        if (++depth > DeepestNesting) throw Problem("Nested too deeply");
        at++;
    }

    /// <summary>
    /// Consumes the separator: true after the closing bracket, false after a comma, when another
    /// entry must follow.
    /// </summary>
    bool Closes(char bracket)
    {
        var c = Next();
        if (c != ',' && c != bracket) throw Problem($"\",\" or \"{bracket}\" is missing");
        at++;
        return c == bracket;
    }

    void Push(Json value, JsonName name)
    {
        if (pending == values.Length)
        {
            // Both arrays grow together, or a name would lose its value.
            Array.Resize(ref values, pending * 2);
            Array.Resize(ref names, pending * 2);
        }
        values[pending] = value;
        names[pending++] = name;
    }

    // A name that comes twice keeps its first place and its last value.
    JsonMembers TakeMembers(int first)
    {
        var members = new JsonMembers(pending - first);
        // A fresh number makes the marks of earlier objects stale without clearing them. Inner
        // objects were taken before this loop starts, so their stamps can't mix with these.
        closedObjects++;
        for (var i = first; i < pending; i++)
        {
            var name = names[i];
            // In {"a":1,"b":2,"a":3} the second "a" finds its stamp and place 0, so the result is
            // a = 3, b = 2.
            if (name.SeenIn == closedObjects) members[name.Place] = new(name.Text, values[i]);
            else
            {
                name.SeenIn = closedObjects;
                name.Place = members.Count;
                members.Add(new(name.Text, values[i]));
            }
        }
        pending = first;
        return members;
    }

    /// <summary>
    /// Looks a name up as a slice of the text, so a known one without escapes costs no new string.
    /// With a backslash in it, ReadString starts over from the opening quote, as the cursor hasn't
    /// moved yet.
    /// </summary>
    JsonName ReadName()
    {
        var length = text[(at + 1)..].IndexOfAny('"', '\\');
        if (length < 0) throw Problem("The closing quote is missing");
        var name = text.Slice(at + 1, length);
        if (text[at + 1 + length] == '\\') name = ReadString();
        else at += length + 2;

        var hash = string.GetHashCode(name);
        // The minus binds first: the mask is length - 1, which needs a power of two as length
        // (128, 512, 2048) and also turns negative hashes into valid slots.
        for (var entry = known[hash & known.Length - 1]; entry != null; entry = entry.Next)
            if (entry.Hash == hash && name.SequenceEqual(entry.Text)) return entry;

        // Must come before the slot is taken by reference, because growing replaces the array.
        if (++knownCount > known.Length) GrowKnown();
        ref var head = ref known[hash & known.Length - 1];
        return head = new JsonName(name.ToString(), hash) { Next = head };
    }

    void GrowKnown()
    {
        var old = known;
        known = new JsonName?[old.Length * 4];
        // Entries are relinked, not copied: the names stack refers to them, and their stamps must
        // last.
        foreach (var chain in old)
            for (var entry = chain; entry != null;)
            {
                var next = entry.Next;
                ref var head = ref known[entry.Hash & known.Length - 1];
                entry.Next = head;
                head = entry;
                entry = next;
            }
    }

    Json ReadText() => ReadString();

    /// <summary>
    /// Goes from the opening quote to behind the closing one. If a backslash comes first, the
    /// cursor still stands at the start of the content and ReadEscaped reads it all again.
    /// </summary>
    string ReadString()
    {
        var rest = text[++at..];
        var length = rest.IndexOfAny('"', '\\');
        if (length < 0) throw Problem("The closing quote is missing");
        if (rest[length] == '"')
        {
            at += length + 1;
            return length == 0 ? "" : rest[..length].ToString();
        }
        return ReadEscaped();
    }

    string ReadEscaped()
    {
        var result = new System.Text.StringBuilder();
        while (true)
        {
            var length = text[at..].IndexOfAny('"', '\\');
            if (length < 0) throw Problem("The closing quote is missing");
            result.Append(text.Slice(at, length));
            at += length + 1;
            // The cursor is already past the character found, so the one before it tells a closing
            // quote from a backslash.
            if (text[at - 1] == '"') return result.ToString();
            result.Append(ReadEscape());
        }
    }

    char ReadEscape()
    {
        var c = at < text.Length ? text[at++] : '\0';
        switch (c)
        {
            case '"' or '\\' or '/': return c;
            case 'n': return '\n';
            case 't': return '\t';
            case 'r': return '\r';
            case 'b': return '\b';
            case 'f': return '\f';
            // Gives one UTF-16 unit; a character beyond U+FFFF comes as two escapes in a row,
            // whose halves meet in the result.
            case 'u' when at + 4 <= text.Length
                && ushort.TryParse(text.Slice(at, 4), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var code):
                at += 4;
                return (char)code;
            default: throw Problem("Unknown character after \"\\\"");
        }
    }

    Json ReadNumber()
    {
        var start = at;
        var negative = text[at] == '-';
        if (negative) at++;
        var firstDigit = at;
        long whole = 0;
        while (Digit() is >= 0 and var digit)
        {
            // May wrap around on long numbers; the sum is used only up to 18 digits.
            whole = unchecked(whole * 10 + digit);
            at++;
        }
        var digits = at - firstDigit;
        // Refuses a lone "-" and leading zeros: "0" passes, "01" doesn't.
        if (digits == 0 || digits > 1 && text[firstDigit] == '0') throw Problem("No number");

        var isInteger = true;
        if (at < text.Length && text[at] == '.')
        {
            at++;
            isInteger = false;
            SkipDigits();
        }
        if (at < text.Length && text[at] is 'e' or 'E')
        {
            at++;
            isInteger = false;
            if (at < text.Length && text[at] is '+' or '-') at++;
            SkipDigits();
        }

        // 18 digits always fit. "-0" is kept as written, like everything else that an integer can't give back.
        if (!isInteger || digits > 18 || negative && whole == 0) return Json.NumberOf(text[start..at].ToString());
        if (!negative && whole < SmallNumbers) return small[whole];
        return negative ? -whole : whole;
    }

    /// <summary>
    /// At least one digit is required, so "1." and "1e+" fail.
    /// </summary>
    void SkipDigits()
    {
        if (Digit() < 0) throw Problem("A digit is missing");
        while (Digit() >= 0) at++;
    }

    readonly int Digit() => at < text.Length && text[at] is >= '0' and <= '9' ? text[at] - '0' : -1;

    /// <summary>
    /// Doesn't check what comes after the word: in "truex" the caller stumbles over the x.
    /// </summary>
    Json ReadWord(string word, Json value)
    {
        if (!text[at..].StartsWith(word)) throw Problem("A value is missing");
        at += word.Length;
        return value;
    }

    /// <summary>Skips blanks and shows the next character; '\0' at the end.</summary>
    char Next()
    {
        while (at < text.Length)
        {
            var c = text[at];
            if (c is not (' ' or '\n' or '\r' or '\t')) return c;
            at++;
        }
        return '\0';
    }

    readonly JsonParseException Problem(string problem)
    {
        var before = text[..Math.Min(at, text.Length)];
        return new(problem, before.Count('\n') + 1, before.Length - before.LastIndexOf('\n'));
    }

    static Json[] MakeSmallNumbers()
    {
        var numbers = new Json[SmallNumbers];
        for (var i = 0; i < numbers.Length; i++) numbers[i] = i;
        return numbers;
    }
}
