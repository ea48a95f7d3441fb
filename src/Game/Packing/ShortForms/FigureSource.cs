using System.Text;

namespace Quendrix.Packing;

/// <summary>
/// A figure as we draw it: a folder with a skeleton and its parts as SVG, in the lesson's folder or in "assets/figures".
/// Packed, it is what a skeleton editor would export: a page, an atlas and a skeleton.
/// </summary>
/// <param name="Parts">The drawings that it wears.</param>
sealed record FigureSource(string Name, string File, Json Skeleton, string[] Parts)
{
    /// <summary>Pixels for the height of a figure in a task, when the pictures' width is 1024.</summary>
    const float UsualHeight = 640;

    public Vec2 Size => Skeleton["skeleton"].AsSize();
    public string[] Animations => [.. Skeleton["animations"].Members.Select(animation => animation.Key)];

    /// <summary>Null, with a mistake at the key that names it, when there is none.</summary>
    public static FigureSource? Find(LessonSource lesson, Json group, string key)
    {
        string name = group[key].AsText(), shared = Path.Join(lesson.Assets, "figures");
        string? file = new[] { Path.Join(lesson.Folder, name), Path.Join(shared, name),
            Path.Join(shared, name.Split('_')[0].ToLowerInvariant()) }
            .Select(folder => Path.Join(folder, name + ".json")).FirstOrDefault(System.IO.File.Exists);
        if (file != null)
        {
            lesson.Media.Found.Add(file);
            return lesson.ReadJson(file) is { } skeleton ? new(name, file, skeleton, Directory.GetFiles(Path.GetDirectoryName(file)!, "*.svg")) : null;
        }
        lesson.Complain(group, key, $"There is no figure \"{name}\", neither beside the lesson's text nor in \"assets/figures\""
            + Spelling.Ask(name, Directory.Exists(shared) ? Directory.GetDirectories(shared).Select(folder => Path.GetFileName(folder)) : []));
        return null;
    }

    /// <summary>Turns { "figure": "dove" } into the record of a skeleton.</summary>
    public static void Expand(LessonSource lesson, Json record)
    {
        if (Find(lesson, record, "figure") is not { } figure) return;
        record.Remove("figure");
        // Tasks fit a figure by this box.
        if (!figure.Skeleton["slots"].Items.Any(slot => slot["name"].AsText().Contains("canvas")))
            figure.AddCanvas(figure.Skeleton["bones"][0]["name"].AsText(), new(-figure.Size.X / 2, 0, figure.Size.X, figure.Size.Y));
        figure.Pack(lesson, record, $"figure-{figure.Name}", $"figure-{figure.Name}", UsualHeight / figure.Size.Y);
    }

    /// <summary>Adds the box "canvas" as the first slot.</summary>
    public void AddCanvas(string bone, Rect box)
    {
        var corners = Json.Array(box.Left, box.Bottom, box.Right, box.Bottom, box.Right, box.Top, box.Left, box.Top);
        Skeleton["slots"].Insert(0, new Json { ["name"] = "canvas", ["bone"] = bone, ["attachment"] = "canvas" });
        Skeleton["skins"][0]["attachments"]["canvas"] =
            new Json { ["canvas"] = new Json { ["type"] = "boundingbox", ["vertexCount"] = 4, ["vertices"] = corners } };
    }

    /// <summary>Adds the three files to the lesson and names them in a record. Several skeletons may share a page.</summary>
    /// <param name="pixelsPerUnit">When the pictures' width is 1024.</param>
    public void Pack(LessonSource lesson, Json record, string skeletonName, string pageName, float pixelsPerUnit)
    {
        var atlas = new Lazy<DrawnAtlas>(() => new(Parts));
        lesson.Media.Add(pageName + ".png", File, () => lesson.Media.Draw(Parts, () => atlas.Value.Page, pixelsPerUnit));
        lesson.Media.Add(pageName + ".txt", File, () => Encoding.UTF8.GetBytes(atlas.Value.ToText(pageName + ".png")));
        lesson.Media.Add(skeletonName + ".json", File, () => Encoding.UTF8.GetBytes(Skeleton.ToString()));
        record["textures"] = Json.Array(pageName + ".png");
        record["data"] = pageName + ".txt";
        record["json"] = skeletonName + ".json";
        if (!record.Has("animation_names")) record["animation_names"] = Json.Array(Animations.Select(name => (Json)name));
    }
}
