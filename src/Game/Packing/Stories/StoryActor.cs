namespace Quendrix.Packing;

/// <summary>
/// A figure or a picture that moves through a story. All that the scenes ask of it becomes one animation as long as the
/// story; a figure's own animations play beside it.
/// </summary>
sealed class StoryActor
{
    const string Appear = "appear", Pop = "pop", Vanish = "vanish";
    const float FadeSeconds = 0.6f, Instant = 0.01f, LargestPage = 1400;

    /// <summary>The actors go on moving for this long after the last word.</summary>
    const float Encore = 30;

    readonly LessonSource lesson;
    readonly string name;
    readonly Json written;
    readonly ActorSkeleton skeleton;
    readonly Rect canvas, firstBox;
    readonly KeyTrack path = new(Vec2.Zero), size, growth = new(Vec2.One), alpha = new(Vec2.One);

    /// <summary>What it does from when on. Null means: what it keeps doing when nothing else is asked.</summary>
    readonly SortedList<float, string?> doing = new() { [0] = null };
    readonly SortedList<float, string> keeping = [];
    Vec2 at;
    float height, largestHeight;
    bool isFlipped;

    StoryActor(LessonSource lesson, string name, Json written, ActorSkeleton skeleton, Vec2 at, Vec2 canvasSize)
    {
        (this.lesson, this.name, this.written, this.skeleton, canvas) = (lesson, name, written, skeleton, new(0, 0, canvasSize.X, canvasSize.Y));
        (this.at, isFlipped) = (at, written["flip"].AsBool());
        largestHeight = height = written["height"].AsFloat(skeleton.Size.Y);
        firstBox = Box;
        CheckPlace(firstBox, written, "at");
        size = new(Scale);
        keeping[0] = written["keeps"].AsText() is not "" and var move && Knows(move, (written, "keeps")) ? move : ActorMove.Still;
    }

    public string PageName => skeleton.PageName;
    public float LargestScale => largestHeight / skeleton.Size.Y;

    public bool IsRightAnswer => written["answer"].AsText() == "right";

    /// <summary>Actors may wait beside the canvas, but not for ever.</summary>
    public bool ComesOntoCanvas { get; private set; }

    float Width => height * skeleton.Size.X / skeleton.Size.Y;

    /// <summary>What it covers now.</summary>
    public Rect Box => new(at.X - Width / 2, at.Y - height, Width, height);


    /// <summary>The middle and the height of a view that shows it where it is now.</summary>
    public Vec3 CloseView => new(at.X, at.Y - 0.6f * height, height * Math.Max(2, 2.1f * skeleton.Size.X / skeleton.Size.Y));

    Vec2 Scale => new((isFlipped ? -height : height) / ActorSkeleton.Height, height / ActorSkeleton.Height);

    public static StoryActor? Find(LessonSource lesson, Json actors, string name, Vec2 canvasSize)
    {
        var written = actors[name];
        lesson.AllowKeys(written, "figure", "picture", "at", "height", "flip", "keeps", "without", "answer");
        if (!written.Has("at") || written.Has("figure") == written.Has("picture") || written["height"].AsFloat(1) <= 0)
            lesson.Complain(actors, name, "An actor needs \"at\", either \"figure\" or \"picture\", and a \"height\" above 0");
        else if (written["answer"].AsText() is not ("" or "right" or "wrong" or ActorSkeleton.Decoy))
            lesson.Complain(written, "answer", "An answer is \"right\", \"wrong\" or a \"decoy\"");
        else if (lesson.PointOf(written, "at") is { } at && ActorSkeleton.Find(lesson, written) is { } skeleton)
            return new(lesson, name, written, skeleton, at, canvasSize);
        return null;
    }

    /// <param name="action">The name of a move, or a group of keys.</param>
    /// <param name="place">Where mistakes are reported.</param>
    public void Act(Json action, StoryScene scene, (Json Group, string Key) place)
    {
        if (action.IsText) action = new Json { ["does"] = action };
        else lesson.AllowKeys(action, "does", "keeps", "to", "by", "at", "height", "flip", "on", "after", "seconds");
        float? onWord = scene.TimeOf(action["on"].AsText());
        if (action.Has("on") && onWord == null)
            lesson.Complain(action, "on", $"\"{action["on"].AsText()}\" is not said in this scene: write a word of its \"say\"");
        if (scene.Written["cut"].AsBool() && !action.Has("on") && action["after"].AsFloat() < 0)
            lesson.Warn(action, "after", "Before a cut this is seen in the scene before, if that shows the place");
        if (action["seconds"].AsFloat() < 0) lesson.Complain(action, "seconds", "\"seconds\" tells how long it takes, and can't be below 0");
        string does = action["does"].AsText();
        float from = Math.Max(0, (onWord ?? scene.Start) + action["after"].AsFloat());
        bool isFade = does is Appear or Pop or Vanish, travels = action.Has("to") || action.Has("by");
        float until = from + Math.Max(0, action["seconds"].AsFloat(isFade && !travels ? FadeSeconds : Math.Max(scene.End - from, FadeSeconds)));

        Move(action, from, until, isSteady: does == "walk");
        if (isFade) Fade(does, from, until);
        else if (does != "" && Knows(does, place)) (doing[from], doing[until]) = (does, doing.GetValueOrDefault(until));
        if (action["keeps"].AsText() is not "" and var keeps && Knows(keeps, place)) keeping[from] = keeps;
    }

    void Move(Json action, float from, float until, bool isSteady)
    {
        if (lesson.PointOf(action, "at") is { } jump) GoTo(jump, from + Instant, "at");
        if (lesson.PointOf(action, "to") is { } target) GoTo(target, until, "to");
        if (lesson.PointOf(action, "by") is { } way) GoTo(at + way, until, "by");
        if (action.Has("flip"))
        {
            isFlipped = action["flip"].AsBool();
            size.Go(from, from + Instant, Scale);
        }
        if (action["height"].AsFloat() <= 0) return;
        largestHeight = Math.Max(largestHeight, height = action["height"].AsFloat());
        ComesOntoCanvas |= canvas.Overlaps(Box);
        size.Go(from, action.Has("at") && !action.Has("to") && !action.Has("by") ? from + Instant : until, Scale);

        void GoTo(Vec2 point, float arrival, string key)
        {
            var start = Box;
            at = point;
            CheckPlace(key == "at" ? Box : Box.Union(start), action, key);
            path.Go(from, arrival, new(at.X - firstBox.Center.X, firstBox.Top - at.Y), isSteady);
        }
    }

    /// <param name="way">What it covers on its way here.</param>
    void CheckPlace(Rect way, Json group, string key)
    {
        ComesOntoCanvas |= canvas.Overlaps(way);
        // It may wait or leave a little way off. One that never comes is told by itself.
        if (!ComesOntoCanvas || canvas.Inflated(canvas.Height).Overlaps(Box)) return;
        lesson.Warn(group, key, $"This \"{key}\" brings \"{name}\" to [{at.X}, {at.Y}], far outside the canvas, which is {canvas.Width} wide and {canvas.Height} high");
    }

    void Fade(string how, float from, float until)
    {
        // An actor that first appears is hidden until then.
        if (how != Vanish && alpha.IsStill) alpha.StartWith(Vec2.Zero);
        alpha.Go(from, how == Pop ? from + Instant : until, how == Vanish ? Vec2.Zero : Vec2.One);
        if (how != Pop) return;
        growth.Go(from - Instant, from, Vec2.Zero);
        growth.Go(from, float.Lerp(from, until, 0.65f), 1.12f * Vec2.One);
        growth.Go(from, until, Vec2.One);
    }

    bool Knows(string move, (Json Group, string Key) place)
    {
        string[] known = [.. skeleton.OwnAnimations.Union(ActorMove.All.Keys)];
        if (!known.Contains(move)) lesson.Complain(place.Group, place.Key, $"\"{name}\" can't \"{move}\", only {string.Join(", ", known)}");
        return known.Contains(move);
    }

    /// <param name="pixelsPerUnit">The resolution of its page.</param>
    public Json ToImage(string prefix, int id, float z, float storyEnd, float pixelsPerUnit)
    {
        float end = storyEnd + Encore;
        var swing = new ActorSwing();
        foreach (var (move, from, until) in Spans(end, move => skeleton.OwnAnimations.Contains(move) ? ActorMove.Still : move))
            swing.Add(ActorMove.All[move], from, until);
        skeleton.Finish(firstBox.Size, path, size, growth, alpha, swing);

        var stamps = Json.Array(Stamp(ActorSkeleton.StoryAnimation, 0, end, track: 1));
        if (skeleton.OwnAnimations is [var resting, ..])
            foreach (var (move, from, until) in Spans(end, move => skeleton.OwnAnimations.Contains(move) ? move : resting))
                stamps.Add(Stamp(move, from, until, track: 0));
        var record = new Json { ["id"] = id };
        float sharpness = Math.Min(pixelsPerUnit, LargestPage / Math.Max(skeleton.Size.X, skeleton.Size.Y));
        skeleton.Figure.Pack(lesson, record, $"{prefix}-actor-{id}", $"{prefix}-{PageName}", sharpness);

        var image = StorySource.Image(name, firstBox, z);
        image["image"] = new Json { ["skel"] = record, ["skel_timestamps"] = stamps };
        if (!written.Has("answer")) return image;
        image["data"] = written["answer"].AsText() switch { "right" => "answ_c", "wrong" => "answ_x", _ => "soundeffect" };
        (image["clickable"], image["anim_name"], image["anim_skel_id"]) = (true, ActorSkeleton.SelectAnimation, id);
        return image;
    }

    static Json Stamp(string animation, float from, float until, int track) => new()
    {
        ["anim_name"] = animation, ["ts_start"] = from, ["ts_end"] = until, ["track_idx"] = track, ["type"] = track == 0 ? "loop" : "once",
    };

    /// <summary>The stretches of time in which it does one thing, after its moves were put through a filter.</summary>
    List<(string Move, float From, float Until)> Spans(float end, Func<string, string> filter)
    {
        var spans = new List<(string Move, float From, float Until)>();
        foreach (float time in doing.Keys.Union(keeping.Keys).Order())
        {
            string move = filter(doing.Last(change => change.Key <= time).Value ?? keeping.Last(change => change.Key <= time).Value);
            if (spans.Count > 0 && spans[^1].Move == move) continue;
            if (spans.Count > 0) spans[^1] = spans[^1] with { Until = time };
            spans.Add((move, time, end));
        }
        return spans;
    }
}
