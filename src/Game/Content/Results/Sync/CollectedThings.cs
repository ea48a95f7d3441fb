using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>
/// Some results are collections: bought songs, stories and films, stickers in an album, painted pictures. They are joined thing by thing,
/// and of one thing in several results the latest one's stays. Things are sorted, so that equal collections give equal texts.
/// </summary>
static class CollectedThings
{
    /// <param name="result">The one of them that stays.</param>
    /// <param name="results">Of one task, the latest first.</param>
    public static Json PutInto(Json result, IReadOnlyList<Json> results)
    {
        var things = result["type"].AsText() switch
        {
            "colorize_image" => Paintings(results),
            "choose_answers" => TaskChooseAnswers.ScreenOf(result["view_type"].AsText()) switch
            {
                TaskChooseAnswers.View.Music or TaskChooseAnswers.View.AudioStory or TaskChooseAnswers.View.Video => Purchases(results),
                TaskChooseAnswers.View.Stickers => Stickers(results),
                _ => [],
            },
            _ => [],
        };
        if (things.Length == 0) return result;
        var whole = result.Clone();
        if (!whole["result"].IsObject) whole["result"] = new();
        foreach (var (key, value) in things) whole["result"][key] = value;
        return whole;
    }

    static (string, Json)[] Paintings(IReadOnlyList<Json> results) =>
    [
        ("images", Json.Array(results.SelectMany(result => result["result"]["images"].Items)
            .DistinctBy(image => image["id"].AsInt()).OrderBy(image => image["id"].AsInt()))),
        ("most_painted", results.Select(result => result["result"]["most_painted"]).MaxBy(most => most.AsFloat())!),
    ];

    /// <summary>"id:pausedAt;" for each.</summary>
    static (string, Json)[] Purchases(IReadOnlyList<Json> results) =>
    [
        ("answers_str", string.Concat(results.SelectMany(result => StoredNumbers.Entries(TextOf(result)))
            .DistinctBy(card => card.First).OrderBy(card => card.First, StringComparer.Ordinal).Select(card => $"{card.First}:{card.Second};"))),
    ];

    /// <summary>A sticker in the picture goes before one in the tray. Two may lie on each other then, until the child moves one.</summary>
    static (string, Json)[] Stickers(IReadOnlyList<Json> results)
    {
        var albums = results.Select(result => StoredAlbum.Read(TextOf(result))).OfType<StoredAlbum>().ToList();
        return albums is [] ? [] : [("answers_str", albums.Aggregate((later, earlier) => later.With(earlier)).Write())];
    }

    static string TextOf(Json result) => result["result"]["answers_str"].AsText();
}
