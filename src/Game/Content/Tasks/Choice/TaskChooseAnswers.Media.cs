namespace Quendrix.Models.Tasks;

/// <summary>Songs and audio stories are answers too. Several tasks of one screen are joined into the first.</summary>
public sealed partial class TaskChooseAnswers
{
    public sealed record MusicAddonData(string author, string title, string imagePath, string audioPath, string videoPath);

    MusicAddonData[] musicAddonDataset = [];

    /// <summary>The task's own songs; setting adds those of another task to the answers.</summary>
    public MusicAddonData[] MusicSceneDataset
    {
        get => musicAddonDataset;
        set => answers = [.. answers, .. value.Select(song => new Answer
        {
            text = song.author,
            imageTexts = [song.title],
            imagePaths = [song.imagePath],
            imageSoundPath = song.audioPath,
            isDefaultAudio = song.audioPath == "",
            imageVideoUrl = song.videoPath,
        })];
    }

    /// <summary>Tells the shop which songs or stories there are.</summary>
    void OfferMedia()
    {
        musicAddonDataset = [.. answers.Select(answer => new MusicAddonData(answer.text, answer.imageTexts.FirstOrDefault(""),
            answer.imagePaths.FirstOrDefault(""), answer.imageSoundPath, ""))];
        var offered = view == View.Music ? ShopScene.MusicListNew : ShopScene.StoryListNew;
        var added = musicAddonDataset.Select(song => Storage.GetPathWoTs(song.audioPath)).Where(path => path != "").Except(offered).ToList();
        offered.AddRange(added);
        if (added.Count == 0 || !ShopScene.UpdateMediaLists(false)) return;
        var current = view == View.Music ? ShopScene.musicListCurrent : ShopScene.storyListCurrent;
        Dbg.Log($"Update {(view == View.Music ? "musicList" : "storyList")} form {title} - number of resources: {current.Count}\n"
            + string.Concat(current.Select(path => path + "\n")));
    }
}
