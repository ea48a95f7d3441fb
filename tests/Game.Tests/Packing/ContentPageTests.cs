using System.IO.Enumeration;
using System.Runtime.CompilerServices;
using Quendrix.Models.Tasks;

namespace Quendrix.Tests;

/// <summary>
/// The page for authors lists the keys that the models read. They are found by watching the models read the sampler, so
/// the list can't be out of date: run this test with UPDATE_DOCS=1 to write it anew.
/// </summary>
public sealed class ContentPageTests : GameTest
{
    const string Start = "<!-- Written by ContentPageTests. -->\n", End = "<!-- End -->";

    /// <summary>Groups that any task may hold.</summary>
    static readonly string[] ofEveryTask =
        ["data.areas", "data.audio", "data.background_image", "data.hint_properties", "data.thumbnail",
            "data.vo_timestamps", "event_handlers", "objects"];

    /// <summary>Keys that are read and have no effect, with the type of their task. "*" stands for anything.</summary>
    static readonly string[] withoutEffect =
    [
        "* data.record_counter", "* data.audio.background*", "* data.areas[].items_fit", "* data.areas[].items_grid_bg_color", "* data.areas[].main",
        "* additional_data.lesson_part", "* objects[].title", "* *skel*.fallback_texture",
        "animated_story data.autoplay", "map data.autoplay", "* data.pauses*", "* data.vo_silence", "* data.vo_duration",
        "* data.images[].draggable", "* data.images[].visibilities", "* data.event_handlers",
        "* data.background_canvas.position*", "* data.frames[].phrase.highlight_timestamps",
        "* *.crystal.after_*", "* *.crystal.*_delay", "* *.animation_binding[].skeleton_inx_call*", "* *.frames[].skeleton_name", "* *.skeletons[].skeleton_name",
        "choose_answers data.bubble.text", "choose_answers data.bubble.position", "choose_answers data.bubble.overlaps_by",
        "choose_answers data.text_before", "choose_answers data.text_after", "choose_answers additional_data.is_customized",
        "choose_answers data.carousel3d_radius_x", "choose_answers data.carousel3d_radius_y",
        "choose_answers data.text", "choose_answers data.answers[].is_necessary", "classify data.groups[].position", "find_words data.text",
        "first_letter additional_data.gb.words", "match data.items[].part?.type", "texts_map data.view", "texts_map data.task_image*",
        "image data.skels*", "texts_map data.phrases*", "unjumble additional_data.auto_forward", "unjumble data.jumbled_text", "video data.landscape_on_start",
    ];

    /// <summary>The page is English, and so is the order of its keys.</summary>
    [CulturedFact(["en-GB"])]
    public void The_page_for_authors_lists_the_keys_that_are_read()
    {
        var file = Path.Join(Path.GetDirectoryName(ThisFile()), "../../../docs/content.md");
        var page = File.ReadAllText(file);
        int start = page.IndexOf(Start) + Start.Length, end = page.IndexOf(End);
        var table = Table();
        if (Environment.GetEnvironmentVariable("UPDATE_DOCS") == "1") File.WriteAllText(file, page[..start] + table + page[end..]);
        else Assert.True(table == page[start..end], "The keys in docs/content.md are out of date: run this test with UPDATE_DOCS=1, which writes them.");
    }

    static string ThisFile([CallerFilePath] string file = "") => file;

    static string Table()
    {
        var byType = KeysByType();
        HashSet<(string Group, string Key)> shared = [.. byType.Values.SelectMany(keys => keys).Distinct().Where(key =>
            ofEveryTask.Any(group => key.Group.StartsWith(group)) || key.Group is "" or "data" or "additional_data" && IsReadByMost(key))];
        return $"| Type | Keys |\n|---|---|\n| every task | {Describe(shared)} |\n"
            + string.Concat(byType.Select(type => $"| `{type.Key}` | {Describe([.. type.Value.Except(shared)])} |\n"));

        bool IsReadByMost((string Group, string Key) key) =>
            byType.Values.Count(keys => keys.Contains(key)) * 2 > byType.Values.Count(keys => keys.Any(other => other.Group == key.Group));
    }

    /// <summary>Keys with the path of the group that they stand in: "data.answers[] text".</summary>
    static SortedDictionary<string, HashSet<(string Group, string Key)>> KeysByType()
    {
        var asked = new List<(Json Group, string Key)>();
        string sampler = SamplerTests.BothLessons().ToString();
        Json.Asked += Note;
        new Lesson { number = 1000, language = "gb" }.UpdateFromJson(sampler, Lesson.TaskParsing.FullTaskParsing);
        Json.Asked -= Note;

        var places = new Dictionary<Json, (string Type, string Path)>();
        foreach (var task in asked[0].Group["tasks"].Items) Place(task, task["type"].AsText(), "");
        var keys = new SortedDictionary<string, HashSet<(string, string)>>();
        foreach (var type in TaskTypes.All.Where(type => TaskScreens.HasScreen(TaskTypes.Create(type)!))) keys[type] = [];
        foreach (var (group, key) in asked)
            if (places.TryGetValue(group, out var place) && keys.TryGetValue(place.Type, out var all)) all.Add((place.Path, key));
        // Areas don't ask; they take what they have.
        foreach (var (type, path) in places.Values.Distinct())
            if (path == "data.areas[]") keys[type].UnionWith(Task.Area.Keys.Select(key => (path, key)));
        foreach (var (type, all) in keys)
            all.RemoveWhere(key => withoutEffect.Any(entry => FileSystemName.MatchesSimpleExpression(entry, $"{type} {key.Item1}.{key.Item2}")));
        return keys;

        void Note(Json group, string key) => asked.Add((group, key));

        void Place(Json node, string type, string path)
        {
            if (node.IsObject) places.TryAdd(node, (type, path));
            foreach (var (name, value) in node.Members) Place(value, type, path == "" ? name : $"{path}.{name}");
            foreach (var item in node.Items) Place(item, type, path + "[]");
        }
    }

    // A key that leads to a group is told by that.
    static string Describe(HashSet<(string Group, string Key)> keys)
    {
        var groups = keys.Select(key => key.Group).ToHashSet();
        return string.Join("<br>",
            from key in keys
            let path = key.Group == "" ? key.Key : $"{key.Group}.{key.Key}"
            where !groups.Contains(path) && !groups.Contains(path + "[]")
            orderby key.Key
            group key.Key by key.Group into names
            orderby names.Key
            select (names.Key == "" ? "" : $"**{names.Key}**: ") + string.Join(", ", names.Select(name => $"`{name}`")));
    }
}
