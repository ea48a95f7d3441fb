namespace Quendrix.Engine;

/// <summary>An element of an SVG drawing as it was read. What styles say of it stands among its attributes.</summary>
sealed record DrawingElement(string Tag, int Line, DrawingElement? Parent, Dictionary<string, string> Attributes, List<DrawingElement> Inside)
{
    /// <summary>Attributes that count for all that stands in an element.</summary>
    static readonly HashSet<string> handedDown =
    [
        "color", "fill", "fill-opacity", "fill-rule", "clip-rule", "paint-order", "visibility", "stroke", "stroke-opacity", "stroke-width",
        "stroke-linecap", "stroke-linejoin", "stroke-miterlimit", "stroke-dasharray", "stroke-dashoffset",
    ];

    /// <summary>Empty for one that it doesn't have.</summary>
    public string this[string attribute] => Attributes.GetValueOrDefault(attribute, "");

    public bool IsShown => this["display"] != "none" && this["requiredExtensions"] == "" && this["systemLanguage"] == "";

    public DrawingElement With(string attribute, string value) => this with { Attributes = new(Attributes) { [attribute] = value } };

    /// <summary>The same element, as it looks inside another one.</summary>
    public DrawingElement Inheriting(DrawingElement from)
    {
        var heir = this;
        foreach (var (attribute, value) in from.Attributes)
            if (handedDown.Contains(attribute) && !Attributes.ContainsKey(attribute)) heir = heir.With(attribute, value);
        return heir;
    }
}
