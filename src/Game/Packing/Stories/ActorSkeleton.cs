using SkiaSharp;

namespace Quendrix.Packing;

/// <summary>The skeleton of a story's actor: a figure, or a picture on a single bone, hung below the bones that the story moves.</summary>
/// <param name="Size">The size of what is drawn, in its own units, with its feet at the origin.</param>
/// <param name="Answer">What it is on a map: "right", "wrong", a <see cref="Decoy"/>, or empty.</param>
sealed record ActorSkeleton(FigureSource Figure, Vec2 Size, string Answer)
{
    public const string StoryAnimation = "story", SelectAnimation = "select";

    /// <summary>The mark of an actor that looks like an answer, but only wobbles when it is tapped.</summary>
    public const string Decoy = "decoy";

    /// <summary>On the story's bones every actor is this high, so that moves suit all of them.</summary>
    public const float Height = 100;

    const string Glow = "selected";
    static readonly string[] storyBones =
        ["story_root", "story_path", "story_size", "story_growth", "story_side", "story_swing", "story_select", FigureBoxes.ActorBone];

    public string[] OwnAnimations { get; } = Figure.Animations;
    public string PageName => Figure.Name + (IsAnswer ? "-answer" : "");

    bool IsAnswer => Answer is not ("" or Decoy);
    Json Skeleton => Figure.Skeleton;
    Json Attachments => Skeleton["skins"][0]["attachments"];

    public static ActorSkeleton? Find(LessonSource lesson, Json actor)
    {
        if ((actor.Has("figure") ? FigureSource.Find(lesson, actor, "figure") : FromPicture(lesson, actor)) is not { } figure) return null;
        var skeleton = new ActorSkeleton(figure, figure.Size, actor["answer"].AsText());
        if (skeleton.IsAnswer)
            skeleton = skeleton with { Figure = figure with { Parts = [.. figure.Parts, Path.Join(lesson.Assets, "lessons", Glow + ".svg")] } };
        foreach (string slot in actor["without"].EachText())
            if (!skeleton.RemoveSlot(slot)) lesson.Complain(actor, "without", $"\"{figure.Name}\" has no part \"{slot}\"");
        // Its boxes would take the taps that are meant for the story.
        foreach (var (slot, shapes) in skeleton.Attachments.Members.ToArray())
            if (shapes.Members.Any(shape => shape.Value["type"].AsText() == "boundingbox")) skeleton.RemoveSlot(slot);
        return skeleton;
    }

    static FigureSource? FromPicture(LessonSource lesson, Json actor)
    {
        if (lesson.DrawingOf(actor, "picture") is not var (file, drawing)) return null;
        var (name, whole, drawn) = (Path.GetFileNameWithoutExtension(file), drawing.Size, DrawnPart(drawing));
        var region = new Json { ["x"] = whole.X / 2 - drawn.MidX, ["y"] = drawn.Bottom - whole.Y / 2,
            ["width"] = whole.X, ["height"] = whole.Y };
        return new("picture-" + name, file, new Json
        {
            ["skeleton"] = new Json { ["width"] = drawn.Width, ["height"] = drawn.Height },
            ["bones"] = Json.Array(new Json { ["name"] = "root" }),
            ["slots"] = Json.Array(new Json { ["name"] = "picture", ["bone"] = "root", ["attachment"] = name }),
            ["skins"] = Json.Array(new Json { ["name"] = "default", ["attachments"] = new Json { ["picture"] = new Json { [name] = region } } }),
            ["animations"] = new Json(),
        }, [file]);
    }

    /// <summary>A drawing without the air around it, from its upper left corner.</summary>
    static SKRect DrawnPart(VectorPicture drawing)
    {
        const int faint = 8;
        float scale = 256 / Math.Max(drawing.Size.X, drawing.Size.Y);
        var small = drawing.Draw(scale);
        using var bitmap = SKBitmap.FromImage(small.Image);
        small.Free();
        var (pixels, width) = (bitmap.Pixels, bitmap.Width);
        int[] seen = [.. Enumerable.Range(0, pixels.Length).Where(i => pixels[i].Alpha > faint)];
        if (seen.Length == 0) return new(0, 0, drawing.Size.X, drawing.Size.Y);
        return new(seen.Min(i => i % width) / scale, seen[0] / width / scale, (seen.Max(i => i % width) + 1) / scale,
            (seen[^1] / width + 1) / scale);
    }

    bool RemoveSlot(string name)
    {
        int index = Skeleton["slots"].Items.ToList().FindIndex(slot => slot["name"].AsText() == name);
        if (index < 0) return false;
        Skeleton["slots"].RemoveAt(index);
        Attachments.Remove(name);
        foreach (var (_, animation) in Skeleton["animations"].Members) animation["slots"].Remove(name);
        return true;
    }

    /// <summary>Adds the story's bones and its animation.</summary>
    /// <param name="box">Its size on the canvas at the start.</param>
    public void Finish(Vec2 box, KeyTrack path, KeyTrack size, KeyTrack growth, KeyTrack alpha, ActorSwing swing)
    {
        var slots = new Json();
        foreach (var slot in alpha.IsStill ? [] : Skeleton["slots"].Items)
            slots[slot["name"].AsText()] = new Json { ["alpha"] = alpha.ToValues() };
        var bones = new Json
        {
            ["story_path"] = new Json { ["translate"] = path.ToPoints() },
            ["story_size"] = new Json { ["scale"] = size.ToPoints() },
            ["story_growth"] = new Json { ["scale"] = growth.ToPoints() },
            ["story_side"] = swing.Sideways,
            ["story_swing"] = swing.Rest,
        };
        Skeleton["animations"][StoryAnimation] = new Json { ["bones"] = bones, ["slots"] = slots };
        AddStoryBones();
        if (IsAnswer) AddSelecting();
        else if (Answer == Decoy) AddWobbling();
        Figure.AddCanvas(storyBones[0], new(-box.X / 2, 0, box.X, box.Y));
    }

    void AddStoryBones()
    {
        var bones = Skeleton["bones"];
        bones[0]["parent"] = storyBones[^1];
        foreach (var (index, name) in storyBones.Index())
        {
            bones.Insert(index, new Json { ["name"] = name });
            if (index > 0) bones[index]["parent"] = storyBones[index - 1];
        }
        bones[storyBones.Length - 1]["scaleX"] = bones[storyBones.Length - 1]["scaleY"] = Height / Size.Y;

        // Soft pictures name their bones by number: a count, then (bone, x, y, weight) for each.
        foreach (var mesh in LessonSource.Groups(Attachments).Where(shape => shape.Has("uvs")
            && shape["vertices"].Count > shape["uvs"].Count).ToArray())
        {
            float[] numbers = mesh["vertices"].EachFloat();
            for (int i = 0; i < numbers.Length;)
                for (int pulls = (int)numbers[i++]; pulls > 0; pulls--, i += 4) numbers[i] += storyBones.Length;
            mesh["vertices"] = Json.Array(numbers.Select(number => (Json)number));
        }
    }

    /// <summary>A tapped decoy goes from side to side, like a head that says no.</summary>
    void AddWobbling()
    {
        const float step = 0.11f;
        var sideways = new KeyTrack(Vec2.Zero);
        foreach (var (index, x) in ((float[])[-14, 14, -10, 10, -5, 0]).Index()) sideways.Go(index * step, (index + 1) * step, new(x, 0));
        Skeleton["animations"][SelectAnimation] = new Json
        {
            ["bones"] = new Json { ["story_select"] = new Json { ["translate"] = sideways.ToPoints() } },
        };
    }

    /// <summary>A selected answer grows a little, and a glow shows behind it.</summary>
    void AddSelecting()
    {
        const float seconds = 0.25f, larger = 1.12f;
        float width = 1.25f * Height * Size.X / Size.Y, height = 1.5f * Height;
        Skeleton["slots"].Insert(0, new Json { ["name"] = Glow, ["bone"] = "story_select", ["attachment"] = Glow, ["color"] = "FFFFFF00" });
        Attachments[Glow] = new Json { [Glow] = new Json { ["y"] = Height / 2, ["width"] = Math.Max(width, height), ["height"] = height } };
        Add(SelectAnimation, 0, 1);
        Add(SelectAnimation + "_", 1, 0);

        void Add(string name, float from, float to)
        {
            KeyTrack scale = new(float.Lerp(1, larger, from) * Vec2.One), glow = new(from * Vec2.One);
            scale.Go(0, seconds, float.Lerp(1, larger, to) * Vec2.One);
            glow.Go(0, seconds, to * Vec2.One);
            Skeleton["animations"][name] = new Json
            {
                ["bones"] = new Json { ["story_select"] = new Json { ["scale"] = scale.ToPoints() } },
                ["slots"] = new Json { [Glow] = new Json { ["alpha"] = glow.ToValues() } },
            };
        }
    }
}
