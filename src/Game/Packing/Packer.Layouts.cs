namespace Quendrix.Packing;

/// <summary>
/// How a task's screen is divided is the same for nearly all tasks of a kind: it stands once in "layouts.json", and is
/// added to each task that brings no areas of its own.
/// </summary>
public sealed partial class Packer
{
    Json layouts = new();

    string LayoutsFile => Path.Join(assets, "lessons", "layouts.json");

    void AddLayouts(Json tasks)
    {
        foreach (var task in tasks.Items)
        {
            var data = task["data"];
            if (!data.IsObject || data.Has("areas")) continue;
            var type = task["type"].AsText();
            var layout = layouts[$"{type}/{ViewOf(task)}"];
            if (!layout.Exists) layout = layouts[type];
            if (layout.IsArray) data["areas"] = layout;
        }
    }

    static string ViewOf(Json task)
    {
        Json data = task["data"], additional = task["additional_data"];
        return new[] { additional["type"], additional["view"], additional["unjumble"], data["unjumble"], data["view"] }
            .Select(view => view.AsText()).FirstOrDefault(view => view != "", "default");
    }
}
