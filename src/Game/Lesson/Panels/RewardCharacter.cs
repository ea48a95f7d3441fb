using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;

namespace Quendrix;

/// <summary>The figure that praises or comforts on the done panel, and its words: a girl and a boy in turn, or the child's avatar.</summary>
sealed class RewardCharacter
{
    static bool isGirlsTurn = true;

    /// <summary>A figure that asks for a few more words smiles too, though the task is not solved.</summary>
    bool isGirl, isGlad, isSmiling;

    string audioKey = "";
    List<string> keys = [];

    /// <summary>Empty when there is nothing special to say.</summary>
    public string Sentence { get; private set; } = "";

    /// <summary>A glad character who says nothing.</summary>
    public static RewardCharacter Glad => new() { isGirl = isGirlsTurn, isGlad = true, isSmiling = true };

    /// <summary>Reads the four figures beside the frames, so that the first done panel doesn't stall.</summary>
    public static void Preload()
    {
        if (!AppConfig.isAvatarsScene) SkelTask.Preload("Girl_glad", "Boy_glad", "Girl_sad", "Boy_sad");
    }

    public static RewardCharacter Next(bool isGlad, TaskScript screen)
    {
        var next = new RewardCharacter { isGirl = isGirlsTurn, isGlad = isGlad, isSmiling = isGlad || screen.currentTask is TaskInputText };
        next.Sentence = EncourageData.newMode
            ? EncourageData.GetNextEncouragementN(!isGlad, ref next.isGirl, screen, out next.audioKey)
            : EncourageData.GetNextEncouragement(!isGlad, ref next.isGirl, screen, out next.keys);
        isGirlsTurn = !next.isGirl;
        if (!isGlad || screen.currentTask is not { } task) return next;

        string own = task.encourageCustomTextKey != "" ? Localization.Translate(task.encourageCustomTextKey) : task.encourageCustomText;
        if (own == "") return next;
        next.Sentence = own;
        // The recording of another sentence would not match the text.
        if (task.encourageVoiceOverPath == "") (next.audioKey, next.keys) = ("", []);
        return next;
    }

    /// <param name="stand">Where the feet are.</param>
    public void Show(SceneObject stand, Vec2 room)
    {
        if (AppConfig.isAvatarsScene && Avatars.PictureOf(QuendrixController.avatarStr) is { } picture) ShowAvatar(stand, room, picture);
        else SkelTask.CreateSkeletonObjFromLocal($"{(isGirl ? "Girl" : "Boy")}_{(isSmiling ? "glad" : "sad")}", stand, room);
    }

    /// <summary>An avatar is a still picture: it hops when it is glad, and tilts its head when not.</summary>
    void ShowAvatar(SceneObject stand, Vec2 room, Picture picture)
    {
        var avatar = Sprite.Create("Avatar", stand, picture);
        avatar.Size = picture.Size * (0.9f * picture.Size.ScaleToFit(room));
        avatar.Anchor = Anchor.LowerCenter;
        if (isSmiling) avatar.Object.MoveLocallyTo(Axis.Y, 0.08f * room.Y, 0.28f).Repeat(Loop.ThereAndBack);
        else avatar.Object.TurnLocallyTo(new(0, 0, 4), 1.2f).Ease(Ease.InOutSine).Repeat(Loop.ThereAndBack);
    }

    public IEnumerator<Wait> Speak()
    {
        if (audioKey != "") yield return Wait.For(EncourageData.PlayNextEncourageIe(audioKey, isSolved: isGlad));
        else if (keys.Count > 0) yield return Wait.For(EncourageData.PlayNextEncouragementIe(keys, isSolved: isGlad));
    }
}
