namespace Quendrix.Packing;

/// <summary>
/// How a task's screen is divided is the same for nearly all tasks of a kind: it stands once in "layouts.json", and is
/// added to each task that brings no areas of its own.
/// </summary>
public sealed partial class Packer
{
    /// <summary>These fill the screen in their own way, whatever areas they have. So do all chats.</summary>
    static readonly string[] undivided = ["animated_story", "map", "input_text", "match/default", "fill_blanks/text_reader"];

    /// <summary>These don't open without a title.</summary>
    static readonly string[] titled = ["colorize_image", "find_words/reveal_text"];

    /// <summary>These need no work area, or count theirs in a check of their own.</summary>
    static readonly string[] uncounted =
        ["bubble", "unjumble", "choose_answers/music_scene", "choose_answers/story_scene", "choose_answers/video_scene"];

    /// <summary>In percent of the screen's height: where the bar begins, and what a title or a work area needs at least as a rule.</summary>
    const int BarTop = 92, LowArea = 8;

    Json layouts = new();

    string LayoutsFile => Path.Join(assets, "lessons", "layouts.json");

    void AddLayouts(LessonSource lesson)
    {
        foreach (var task in lesson.Root["tasks"].Items)
        {
            var data = task["data"];
            string type = task["type"].AsText(), view = $"{type}/{ViewOf(task)}";
            var layout = layouts[view];
            if (!layout.Exists) layout = layouts[type];
            if (!data.IsObject || !layout.IsArray) continue;
            // A second list of songs is a "music_scene_2".
            bool Is(string[] kinds) => kinds.Any(kind => view.StartsWith(kind, StringComparison.Ordinal));
            if (!data.Has("areas")) data["areas"] = layout;
            else if (!Is(undivided) && !data["chat"].AsBool())
                CheckRoom(lesson, data, Is(uncounted) ? 0 : CountOf("work", layout.Items), Is(titled));
        }
    }

    static void CheckRoom(LessonSource lesson, Json data, int usualWorks, bool needsTitle)
    {
        const string look = "Look whether the whole task can be seen and touched";
        var areas = data["areas"].Items;
        if (areas.FirstOrDefault(area => !HasHeight(area)) is { } wrong)
            lesson.Complain(wrong, "name", "This area needs a \"height\" from 1 to 100, in percent of the screen");
        else if (!HaveRoom(areas, usualWorks, needsTitle))
            lesson.Complain(data, "areas", "These \"areas\" leave no room for the task. Leave them out for the usual ones, "
                + "or change a copy of those in \"layouts.json\"");
        // A blank one may lie under the bar.
        else if ((int)areas.Reverse().SkipWhile(area => area["name"].AsText() == "blank").Sum(area => area["height"].AsFloat())
            is > BarTop and var height)
            lesson.Warn(data, "areas", $"These \"areas\" are {height} percent high together, but the bar at the bottom leaves {BarTop}. {look}");
        else if (areas.FirstOrDefault(area => area["name"].AsText() is "bubble" or "work"
            && !area["height"].IsText && area["height"].AsFloat() < LowArea) is { } low)
            lesson.Warn(data, "areas", $"An area {low["name"]} of {low["height"].AsFloat()} percent is very low. {look}");
    }

    /// <summary>A title may have none. What is no number is told by itself.</summary>
    static bool HasHeight(Json area) => area["height"].IsText || area["name"].AsText() switch
    {
        "work" => area["height"].AsFloat() is >= 1 and <= 100,
        "bubble" => area["height"].AsFloat() is >= 0 and <= 100,
        _ => true,
    };

    /// <summary>As many work areas as usual. Below a title alone the game adds one, and without areas it adds all.</summary>
    static bool HaveRoom(IReadOnlyList<Json> areas, int usualWorks, bool needsTitle)
    {
        int titles = CountOf("bubble", areas), works = CountOf("work", areas);
        return areas is [] || (titles == 1 && areas.Count == 1 ? 1 : works) >= usualWorks && (titles > 0 || !needsTitle);
    }

    static int CountOf(string name, IEnumerable<Json> areas) => areas.Count(area => area["name"].AsText() == name);

    static string ViewOf(Json task)
    {
        Json data = task["data"], additional = task["additional_data"];
        return new[] { additional["type"], additional["view"], additional["unjumble"], data["unjumble"], data["view"] }
            .Select(view => view.AsText()).FirstOrDefault(view => view != "", "default");
    }
}
