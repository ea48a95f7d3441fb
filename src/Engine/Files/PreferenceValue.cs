namespace Quendrix.Engine;

/// <summary>One value of the preference store: a text, or a number kept by its bits.</summary>
readonly record struct PreferenceValue(PreferenceType Type, int Bits, string? Text)
{
    public static PreferenceValue Of(int value) => new(PreferenceType.Int, value, null);
    public static PreferenceValue Of(float value) => new(PreferenceType.Float, BitConverter.SingleToInt32Bits(value), null);
    public static PreferenceValue Of(string value) => new(PreferenceType.Text, 0, value);

    /// <summary>In the file a float always has a fraction, so that its type can be told when it is read again.</summary>
    public Json ToJson()
    {
        if (Type == PreferenceType.Text) return Text;
        if (Type == PreferenceType.Int) return Bits;
        Json number = BitConverter.Int32BitsToSingle(Bits);
        var text = number.AsText();
        return number.IsNumber && text.AsSpan().IndexOfAny('.', 'E') < 0 ? Json.Parse(text + ".0") : number;
    }

    public static PreferenceValue? From(Json json) => json.Kind switch
    {
        JsonKind.Text => Of(json.AsText()),
        JsonKind.Number when json.AsText().AsSpan().IndexOfAny('.', 'E', 'e') < 0 => Of(json.AsInt()),
        JsonKind.Number => Of(json.AsFloat()),
        _ => null,
    };
}
