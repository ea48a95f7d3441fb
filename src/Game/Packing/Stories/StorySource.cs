namespace Quendrix.Packing;

/// <summary>
/// Writes out the short form of a story (a canvas, actors, scenes) as the pictures, frames and word times that the story
/// player reads. All times come from the recording, or are reckoned without one.
/// </summary>
sealed class StorySource(LessonSource lesson, Json task)
{
    const float BetweenScenes = 1.3f, UprightShape = 9f / 16, SlowZoom = 0.94f;

    /// <summary>The closest view gets this many pixels in height, within these bounds for one unit of the canvas.</summary>
    const float ClosestPixels = 1024, FewestPixels = 1, MostPixels = 2.5f;

    readonly Json data = task["data"], story = task["data"]["story"];

    /// <summary>The files hold the times of their language, and lie with those of the others.</summary>
    readonly string prefix = $"story{task["id"].AsInt()}" + (lesson.Language == Localization.DefaultLanguageFullCode ? "" : "-" + lesson.Language);
    readonly Dictionary<string, StoryActor> actors = [];
    readonly Json frames = Json.Array();
    Vec2 canvasSize;
    Vec3 view;
    float closest = float.MaxValue;

    public void Expand()
    {
        // A story that can't be written out keeps its key and an empty list, so that the check reports nothing more about it.
        var ownImages = data["images"].Items;
        data["images"] = Json.Array();
        data["story"] = true;
        lesson.AllowKeys(story, "canvas", "actors", "scenes");
        var written = story["scenes"].Items;
        if (written.Count == 0)
        {
            lesson.Complain(data, "story", "A story needs \"scenes\"");
            return;
        }
        var recording = lesson.Record(story, "scenes",
            new(lesson, written.Select(scene => new Recording.Passage(scene["say"].AsText(), BetweenScenes + Math.Max(0, scene["wait"].AsFloat()))),
                withTimes: true));
        if (story.Has("actors") && !story["actors"].IsObject)
            lesson.Complain(story, "actors", "\"actors\" needs braces, and a name for each actor: { \"noah\": { … } }");
        if (written.Any(scene => !scene.IsObject)) lesson.Complain(story, "scenes", "Each scene is a group in braces, as in { \"say\": \"Look!\" }");
        if (StoryCanvas.Find(lesson, story) is not { } canvas) return;

        (canvasSize, view) = (canvas.Size, new(canvas.Size.X / 2, canvas.Size.Y / 2, canvas.Size.Y));
        foreach (var (name, actor) in story["actors"].Members)
            if (!actor.Has("blanks") && StoryActor.Find(lesson, story["actors"], name, canvasSize) is { } found) actors[name] = found;
        if (task["type"].AsText() != "map" && data["view"].AsText() != "map")
            foreach (var (_, actor) in story["actors"].Members.Where(actor => actor.Value.Has("answer")))
                lesson.Complain(actor, "answer", "An \"answer\" can be tapped only with \"view\": \"map\" beside the \"story\"");
        HashSet<string> hidden = [.. actors.Keys.Where(name => actors[name].IsRightAnswer)], unseen = [.. hidden];
        var scenes = StoryScene.Time(written, recording.Times, BetweenScenes);
        foreach (var scene in scenes)
        {
            Play(scene);
            // Answers are tapped while the story waits, and after its end.
            if (!scene.Written["stop"].AsBool() && scene != scenes[^1]) continue;
            unseen.RemoveWhere(name => SeenAt(view).Overlaps(actors[name].Box));
            hidden.RemoveWhere(name => SeenAt(view).Contains(actors[name].Box.Center));
        }
        foreach (string name in actors.Keys.Where(name => !actors[name].ComesOntoCanvas))
            lesson.Complain(story["actors"], name, $"\"{name}\" never comes onto the canvas, which is {CanvasInWords}: mend its \"at\"");
        foreach (string name in unseen)
            lesson.Complain(story["actors"], name, $"\"{name}\" is a right answer, but an upright screen doesn't show it at any stop: "
                + "let a scene with \"stop\" see it, or move it");
        foreach (string name in hidden.Except(unseen))
            lesson.Warn(story["actors"], name, $"\"{name}\" is a right answer, and an upright screen shows less than half of it at each stop");

        float pixelsPerUnit = Math.Clamp(ClosestPixels / closest, FewestPixels, MostPixels);
        data["background_canvas"] = new Json { ["size"] = SizeOf(canvasSize) };
        data["images"] = Json.Array([.. canvas.Tiles(prefix, pixelsPerUnit), .. ActorImages(scenes[^1].End, pixelsPerUnit),
            .. Blanks(), .. ownImages]);
        data["frames"] = frames;
        data.Remove("story");
        recording.AddTo(data);
    }

    /// <summary>A picture of the story. The box has its origin at the upper left, as the canvas has.</summary>
    public static Json Image(string id, Rect box, float z) =>
        new() { ["id"] = id, ["size"] = SizeOf(box.Size), ["position"] = new Json { ["x"] = box.X, ["y"] = box.Y, ["z"] = z } };

    string CanvasInWords => $"{canvasSize.X} wide and {canvasSize.Y} high";

    static Json SizeOf(Vec2 size) => new() { ["width"] = size.X, ["height"] = size.Y };

    void Play(StoryScene scene)
    {
        var written = scene.Written;
        lesson.AllowKeys(written, "say", "see", "then", "do", "cut", "wait", "stop");
        if (written.Has("do") && !written["do"].IsObject)
            lesson.Complain(written, "do", "\"do\" needs braces, and tells who does what: { \"noah\": \"walk\" }");
        if (written["wait"].AsFloat() < 0) lesson.Complain(written, "wait", "\"wait\" is the silence after the scene, and can't be below 0");
        var from = ViewOf(written, "see") ?? view;
        foreach (var (names, actions) in written["do"].Members)
        foreach (string name in names.Split(',', StringSplitOptions.TrimEntries))
        {
            if (actors.TryGetValue(name, out var actor))
                foreach (var action in actions.IsArray ? actions.Items : [actions]) actor.Act(action, scene, (written["do"], names));
            else if (!story["actors"].Has(name)) lesson.Complain(written["do"], names, $"There is no actor \"{name}\"{Spelling.Ask(name, actors.Keys)}");
        }
        view = ViewOf(written, "then") ?? from.WithZ(from.Z * SlowZoom);
        frames.Add(new Json
        {
            ["start"] = Moment(scene.Start, from),
            ["end"] = Moment(scene.End, view),
            ["phrase"] = new Json { ["text"] = written["say"].AsText() },
            ["pause_at_end"] = written["stop"].AsBool(),
        });
    }

    /// <summary>The middle of a view and, as z, its height; null when the scene names none.</summary>
    Vec3? ViewOf(Json scene, string key)
    {
        var given = scene[key];
        if (!given.Exists) return null;
        if (given.IsText && actors.TryGetValue(given.AsText(), out var actor)) return actor.CloseView;
        if (given.EachFloat() is [var x, var y, > 0 and var height])
        {
            if (!new Rect(0, 0, canvasSize.X, canvasSize.Y).Contains(new(x, y)))
                lesson.Warn(scene, key, $"The middle of this view, [{x}, {y}], lies outside the canvas, which is {CanvasInWords}");
            return new(x, y, height);
        }
        // What is wrong with this actor was told where it stands.
        if (given.IsText && story["actors"][given.AsText()] is { Exists: true } wrong && !wrong.Has("blanks")) return null;
        lesson.Complain(scene, key, $"\"{key}\" should be [x, y, height] or the name of an actor"
            + (given.IsText ? Spelling.Ask(given.AsText(), actors.Keys) : ""));
        return null;
    }

    /// <summary>What an upright screen shows of a view.</summary>
    Rect SeenAt(Vec3 view)
    {
        float height = Math.Min(view.Z, canvasSize.Y), width = Math.Min(height * UprightShape, canvasSize.X);
        return new(Math.Clamp(view.X - width / 2, 0, canvasSize.X - width), Math.Clamp(view.Y - height / 2, 0, canvasSize.Y - height), width, height);
    }

    Json Moment(float time, Vec3 view)
    {
        var seen = SeenAt(view);
        closest = Math.Min(closest, seen.Height);
        var corner = new Json { ["x"] = seen.X, ["y"] = seen.Y };
        return new() { ["timestamp"] = time, ["viewport"] = new Json { ["size"] = SizeOf(seen.Size), ["position"] = corner } };
    }

    /// <summary>Later ones stand in front. Actors with the same drawing share its page.</summary>
    IEnumerable<Json> ActorImages(float end, float pixelsPerUnit) => actors.Values.Select((actor, index) =>
    {
        float scale = actors.Values.Where(other => other.PageName == actor.PageName).Max(other => other.LargestScale);
        return actor.ToImage(prefix, index, z: 1 + 30f * index / actors.Count, end, scale * pixelsPerUnit);
    });

    /// <summary>The texts of a map with words to fill in, and the keyboard for them.</summary>
    IEnumerable<Json> Blanks()
    {
        var texts = story["actors"].Members.Where(actor => actor.Value.Has("blanks")).ToArray();
        foreach (var (index, (name, text)) in texts.Index())
        {
            lesson.AllowKeys(text, "blanks", "at", "width", "height");
            var (at, width, height) = (lesson.PointOf(text, "at") ?? default, text["width"].AsFloat(), text["height"].AsFloat());
            var image = Image(name, new(at.X - width / 2, at.Y - height, width, height), z: 34);
            image["text"] = new Json
            {
                ["content"] = text["blanks"], ["color"] = "#5A3422FF", ["bubble_color"] = "#FFF9EEFF",
                ["ph_correct_color"] = "#CDEBB0FF", ["ph_incorrect_color"] = "#E3DDD3FF", ["ph_highlight_color"] = "#FBCB3EFF",
            };
            image["data"] = $"insert_ltrs{index}_g{index}";
            yield return image;
        }
        if (texts.Length == 0) yield break;
        var keyboard = Image("keyboard", new(0, 0, 1, 1), z: 0);
        keyboard["data"] = "keyb_bottom_circle";
        yield return keyboard;
    }
}
