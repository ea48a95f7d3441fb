namespace Quendrix.Packing;

/// <summary>What a lesson became, in all its languages.</summary>
/// <param name="Entry">Its entry in the catalogue, as its author wrote it.</param>
/// <param name="Ts">When the newest of its files was changed.</param>
sealed record PackedLesson(Json Entry, long Ts)
{
    /// <summary>The packed lesson was taken over from the last run.</summary>
    public bool IsKept { get; init; }

    public int Number => Entry["number"].AsInt();

    /// <summary>The title, the number of verses and an album's stickers, [text, line], by language, such as "en-gb".</summary>
    public Json Languages { get; init; } = new();

    public bool IsAlbum => Languages.Members.Any(language => language.Value["stickers"].Count > 0);

    /// <summary>The pictures to colour: [language, task, picture].</summary>
    public Json Pages { get; init; } = Json.Array();

    /// <summary>The texts that nobody has recorded, by the files that their recordings would have.</summary>
    public Json Silent { get; init; } = new();

    /// <summary>What its author may want to mend: [file, line, text]. It is told again until then.</summary>
    public Json Warnings { get; init; } = Json.Array();

    /// <summary>By the paths by which the game asks for them.</summary>
    public Dictionary<string, byte[]> Files { get; init; } = [];

    /// <summary>Where the files lie that it was made from, below "assets".</summary>
    public HashSet<string> Folders { get; init; } = [];
}
