/*
 * Turns the component names in a level's objects into behaviours with their values. LevelBuilder
 * looks up each field name of an object in All and calls the entry with the object and the fields
 * under that name. Many readers pass the component's present value as the fallback, so that a
 * level states only what differs. What they don't read is reported later by
 * LevelFields.CheckAllRead, so a new setting must be read here before a level can use it.
 */
namespace Quendrix.Brivo2d;

/// <summary>All that a level may put on its objects, and how each is read. Nothing else can be made by a bundle.</summary>
static class LevelComponents
{
    /// <summary>Friends are put back a little in front of the player, and must still meet it.</summary>
    public const float ColliderDepth = 4;

    /// <summary>
    /// Names must match in case too, as with "skinCollider". A "size" of two numbers for a
    /// BoxCollider, such as 2 and 3, becomes 2 by 3 by ColliderDepth.
    /// </summary>
    public static readonly Dictionary<string, Action<SceneObject, LevelFields>> All = new()
    {
        ["TileMap"] = (o, f) => new TileMapBuilder(o, f).Build(),
        ["Sprite"] = AddSprite,
        ["SpriteAnimator"] = AddAnimator,
        ["Sway"] = (o, f) => o.Add(new Sway { by = f.Vector("by"), growth = f.Number("growth"), seconds = Math.Max(0.1f, f.Number("seconds", 2)) }),
        ["BoxCollider"] = (o, f) => o.Add(new BoxCollider { Size = f.Vector("size", new(1, 1, ColliderDepth)), Center = f.Vector("center") }),
        ["Camera"] = (o, f) => o.Add(new Camera { Clear = f.Color("clear", Color.Black), HalfHeight = 13, Reach = 60, Order = 1 }),
        ["RaycastCharacterController"] = AddCharacter,
        ["FriendsCharacterController"] = AddFriend,
        ["CharacterSettings"] = AddSettings,
        ["AudioClips"] = (o, f) => o.Add(new AudioClips
        {
            clip_Ouch = f.Sound("clip_Ouch"), clip_Select = f.Sound("clip_Select"), clip_Nyam = f.Sound("clip_Nyam"),
            clip_Bonus = f.Sound("clip_Bonus"), clip_Jump = f.Sound("clip_Jump"), clip_Water = f.Sound("clip_Water"),
            clip_Question = f.Sound("clip_Question"),
        }),
        ["SimpleCharacterInput"] = Plain<SimpleCharacterInput>,
        ["skinCollider"] = Plain<skinCollider>,
        ["FollowCamera"] = Plain<FollowCamera>,
        ["MobileJoystick"] = Plain<MobileJoystick>,
        ["JumpButton"] = Plain<JumpButton>,
        ["HealthHandler"] = Plain<HealthHandler>,
        ["ScoreHandler"] = Plain<ScoreHandler>,
        ["BubbleText"] = Plain<BubbleText>,
        ["ClickHelper"] = Plain<ClickHelper>,
    };

    /// <summary>
    /// Reads no fields, so that any value given to such a component ends in an error from
    /// CheckAllRead.
    /// </summary>
    static void Plain<T>(SceneObject o, LevelFields f) where T : Behaviour, new() => o.Add<T>();

    static void AddSprite(SceneObject o, LevelFields f)
    {
        var sprite = o.Add<Sprite>();
        sprite.Collection = f.Level.Bundle.Pictures;
        // The picture comes before the scale, because "width" is divided by the sprite's size.
        sprite.SpriteName = f.KnownPicture(f.Text("picture"));
        // "width" is that of the picture in units. With a "size" it is stretched, sliced or repeated to fill that.
        float scale = f.Has("width") ? f.Number("width") / sprite.Size.X : MCtrl.unitsPerTarget;
        // This also keeps the division of "size" by the scale from meeting a zero.
        if (scale <= 0) throw f.Mistake("\"width\" must be more than 0");
        sprite.Scale = Vec2.One * scale;
        // Size is counted before scaling. A picture 200 wide with "width" 4 has scale 0.02, so a
        // "size" of 8 by 4 is set as 400 by 200.
        if (f.Has("size")) sprite.Size = f.Vector("size") / scale;
        sprite.Anchor = f.Choice("anchor", Anchor.MiddleCenter);
        // Two opposite borders add up to 0.98 at most, which leaves a middle part between them.
        sprite.Borders = Borders.All(Math.Clamp(f.Number("borders"), 0, 0.49f));
        sprite.Tiled = f.Flag("tiled");
        sprite.FlipX = f.Flag("flip");
        sprite.Color = f.Color("color", Color.White);
    }

    /// <summary>Each field is a clip: the names of its pictures.</summary>
    static void AddAnimator(SceneObject o, LevelFields f)
    {
        // Shared by the clips. A level can't change it: a field called "rate" would be taken for a
        // clip.
        const float rate = 6;
        var animator = o.Add<SpriteAnimator>();
        foreach (var clip in f.Names)
        {
            // Each name is read as a clip here, so CheckAllRead can't notice a misspelt one.
            if (f[clip].Items.Count == 0) throw f.Mistake($"The clip \"{clip}\" has no pictures");
            animator.Add(new(clip, [.. f[clip].Items.Select(frame => f.KnownPicture(frame.AsText()))], rate));
        }
    }

    static void AddSettings(SceneObject o, LevelFields f)
    {
        // The new sprite's name is looked up among the level's pictures at once, so an unknown one
        // fails while the level is built and not when the sprite changes.
        var s = o.Add<CharacterSettings>();
        (s.Text, s.thanksText, s.newSpriteName) = (f.Text("Text"), f.Text("thanksText"), f.Picture("newSpriteName"));
        (s.isLocked, s.isTopFeet, s.isKey) = (f.Flag("isLocked"), f.Flag("isTopFeet"), f.Flag("isKey"));
        (s.isPickImmediatly, s.healthScore, s.point) = (f.Flag("isPickImmediatly"), f.Whole("healthScore"), f.Whole("point"));
        (s.helloAudioClip, s.thanksAudioClip) = (f.Sound("helloAudioClip"), f.Sound("thanksAudioClip"));
        (s.newMusicClip, s.musicVolume) = (f.Sound("newMusicClip"), f.Number("musicVolume", s.musicVolume));
        // The key may come later in the file, so its name is kept and looked up once the tree is
        // complete. An unknown name throws only then, still with this object's place. Without a
        // name, s.key is left as it is.
        if (f.Text("key") is not "" and var key)
            f.Level.WhenAllStands(level => s.key = LevelNames.Find(level, key) ?? throw f.Mistake($"There is no object \"{key}\""));
    }

    static void AddFriend(SceneObject o, LevelFields f)
    {
        var c = o.Add<FriendsCharacterController>();
        c.sideColliders = Probes(f, "sideColliders");
        (c.backgroundLayer, c.noPassLayer) = (f.Layer("backgroundLayer", c.backgroundLayer), f.Layer("noPassLayer", c.noPassLayer));
        (c.ignoreLayer, c.climbLayer) = (f.Layer("ignoreLayer", c.ignoreLayer), f.Layer("climbLayer", c.climbLayer));
        (c.isGravity, c.isDebug) = (f.Flag("isGravity", c.isGravity), f.Flag("isDebug"));

        // The values go into the movement that the controller already holds, and what the level
        // leaves out keeps its value, except isVertical, which becomes false.
        var (m, given) = (c.movement, f.Group("movement"));
        (m.isVertical, m.walkSpeed) = (given.Flag("isVertical"), given.Number("walkSpeed", m.walkSpeed));
        // A friend takes only the movement values read here: a "runSpeed" for it is reported as
        // unread.
        m.terminalVelocityUp = given.Number("terminalVelocityUp", m.terminalVelocityUp);
        m.terminalVelocityDown = given.Number("terminalVelocityDown", m.terminalVelocityDown);
    }

    static void AddCharacter(SceneObject o, LevelFields f)
    {
        var c = o.Add<RaycastCharacterController>();
        (c.feetColliders, c.headColliders, c.sideColliders) = (Probes(f, "feetColliders"), Probes(f, "headColliders"), Probes(f, "sideColliders"));
        (c.backgroundLayer, c.passThroughLayer) = (f.Layer("backgroundLayer", c.backgroundLayer), f.Layer("passThroughLayer", c.passThroughLayer));
        (c.passWaterLayer, c.climableLayer) = (f.Layer("passWaterLayer", c.passWaterLayer), f.Layer("climableLayer", c.climableLayer));
        // A group that the level leaves out is read as one without fields, so the fallbacks apply
        // throughout.
        Read(c.movement, f.Group("movement"));
        Read(c.jump, f.Group("jump"));

        // Climbing is allowed unless the level says otherwise, whatever the controller's own
        // value; the other fallbacks here come from the controller.
        LevelFields slopes = f.Group("slopes"), climbing = f.Group("climbing");
        c.slopes.slopeLookAhead = slopes.Number("slopeLookAhead", c.slopes.slopeLookAhead);
        c.slopes.groundError = slopes.Number("groundError", c.slopes.groundError);
        (c.climbing.allowClimbing, c.climbing.speed) = (climbing.Flag("allowClimbing", true), climbing.Number("speed", c.climbing.speed));
    }

    /// <summary>
    /// Fills the details it is given, with their present values as fallbacks. Drag is held at 1 or
    /// more: 0.5 becomes 1, and 3 stays 3.
    /// </summary>
    static void Read(MovementDetails m, LevelFields f)
    {
        (m.walkSpeed, m.runSpeed) = (f.Number("walkSpeed", m.walkSpeed), f.Number("runSpeed", m.runSpeed));
        (m.acceleration, m.drag) = (f.Number("acceleration", m.acceleration), Math.Max(1, f.Number("drag", m.drag)));
        m.terminalVelocityUp = f.Number("terminalVelocityUp", m.terminalVelocityUp);
        m.terminalVelocityDown = f.Number("terminalVelocityDown", m.terminalVelocityDown);
    }

    /// <summary>
    /// Works like the reader for movement, with the same floor of 1 for drag, but a level that
    /// doesn't mention "canDoubleJump" turns it off.
    /// </summary>
    static void Read(JumpDetails j, LevelFields f)
    {
        (j.canDoubleJump, j.doubleJumpVelocity) = (f.Flag("canDoubleJump"), f.Number("doubleJumpVelocity", j.doubleJumpVelocity));
        (j.jumpVelocity, j.jumpTimer) = (f.Number("jumpVelocity", j.jumpVelocity), f.Number("jumpTimer", j.jumpTimer));
        j.drag = Math.Max(1, f.Number("drag", j.drag));
    }

    /// <summary>
    /// Without the field the result is an empty array, which replaces the probes that the
    /// controller had. A probe with no values of its own points up over a distance of 1, from
    /// offset zero.
    /// </summary>
    static RaycastCollider[] Probes(LevelFields f, string name) =>
    [
        .. f.Groups(name).Select(probe => new RaycastCollider
        {
            offset = probe.Vector("offset"), distance = probe.Number("distance", 1), direction = probe.Choice("direction", RC_Direction.UP),
        }),
    ];
}
