using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>What the offers to the family share: keyed texts and voice lines, figures, and buttons that pop up.</summary>
public abstract class OfferScene : SystemScene
{
    protected const float Hidden = 0.000001f;

    readonly Dictionary<string, string> texts = [];

    protected string TextOf(string key, string usual = "") => texts.GetValueOrDefault(key, usual);

    protected override void SetText(storyImage image) => texts[image.key] = image.textContent;

    /// <summary>Plays the voice line of a key, and returns its seconds; 0 when nothing is said.</summary>
    protected float Say(string key) =>
        isVoiceSystemScenes && voiceOverAudio ? Math.Max(0, voiceOverAudio.PlayKeyAudio(task.FramesData, key)) : 0;

    protected static void PlaySound(AudioClip? clip) => soundControl?.PlayNewAudioOnce(clip);

    /// <summary>The window lost or regained the focus, as when the browser or the mail program opens.</summary>
    protected virtual void OnApplicationStateChange(bool isBackground, string flavor) { }

    protected override void OnEnable() => AppStateController.OnAppStateChangeEvent += OnApplicationStateChange;

    protected override void OnDisable() => AppStateController.OnAppStateChangeEvent -= OnApplicationStateChange;

    /// <summary>An offer that came between two lessons leads on to the next one. False when the back key has its usual meaning.</summary>
    public static bool LeaveForNextLesson()
    {
        if (!_LessonScene || _LessonScene.GetCurrentTaskScript() is not OfferScene offer || !mainScript.startingNextLessonAfterEngagement)
            return false;
        offer.GoHome(isRestart: true);
        return true;
    }

    /// <summary>Removes the work area, which would take taps, and adds a background where the lesson brings none.</summary>
    protected SceneObject? SetStage(string usualBackground = "Textures/fon")
    {
        oWorkArea?.Destroy();
        if (task.backgroundImage is { bgPath.Length: > 0 }) return _LessonScene!.SystemBackground;
        var background = new SceneObject("Background", Object);
        AddLandscape(background, usualBackground);
        return background;
    }

    /// <summary>Takes one of the lesson's figures; null when it could not be loaded.</summary>
    protected SkeletonFigure? TakeFigure(int index, string name, float scale)
    {
        if (skeletonObjs.ElementAtOrDefault(index) is not { } figure) return null;
        figure.Name = name;
        figure.SetParent(Object, keepWorld: false);
        figure.LocalScale *= new Vec3(scale, scale, 1);
        return figure.Get<SkeletonFigure>();
    }

    /// <summary>Starts an animation from its beginning, if there is a figure and it has one of that name.</summary>
    protected static TrackEntry? Play(SkeletonFigure? figure, string animation, bool loop = true)
    {
        if (!figure || figure.Data?.FindAnimation(animation) is null) return null;
        figure.Tracks.ClearAll();
        return figure.Tracks.Set(0, animation, loop);
    }

    /// <summary>Puts an object below a parent; a missing one is skipped.</summary>
    protected static void Put(SceneObject? o, SceneObject parent, Vec3 place)
    {
        o?.SetParent(parent, keepWorld: false);
        o?.LocalPosition = place;
    }

    /// <summary>A button that acts only while the screen runs.</summary>
    protected ButtonS_UI AddButton(string name, SceneObject parent, Vec3 place, ButtonTypes type, ButtonColors color, Action press,
        Vec2 size = default, string caption = "")
    {
        var button = ButtonS_UI.CreateButtonS(parent, place, type, size, color, caption, fontMaxSize: 36);
        button.ScaleDef = 1;
        return button.Named(name, () =>
        {
            if (_loaded) press();
        });
    }

    /// <summary>The yellow cross, hidden until the screen lets it grow.</summary>
    protected ButtonS_UI AddCloseButton(string name, SceneObject parent, Vec3 place, Action press) =>
        Hide(AddButton(name, parent, place, ButtonTypes.Close, ButtonColors.Yellow, press, new(60, 60)));

    protected static T Hide<T>(T thing) where T : Behaviour
    {
        thing.Object.LocalScale = new(Hidden, Hidden, 1);
        return thing;
    }

    /// <summary>Lets an object grow to a size, a little beyond it and back.</summary>
    protected static void PopUp(SceneObject o, float seconds, float scale = 1)
    {
        o.Get<ButtonS>()?.ScaleDef = scale;
        o.ScaleTo(new Vec3(scale, scale, 1), seconds).Ease(Ease.OutBack);
    }

    /// <summary>Begins a moment later: a button that was just tapped first starts to spring back to its size.</summary>
    protected void Shrink(SceneObject o, float seconds) => After(0.02, () => o.ScaleTo(new Vec3(Hidden, Hidden, 1), seconds));
}
