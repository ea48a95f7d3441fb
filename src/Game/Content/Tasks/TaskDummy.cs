namespace Quendrix.Models.Tasks;

/// <summary>Texts, sounds and pictures by name, for a screen that makes something of them.</summary>
public class TaskDummy : TaskWithResult
{
    public enum FileTypes { Text, Audio, Image, Binary, Skel }
    public enum View { Default, Welcome }

    public View view;
    public Dictionary<string, string> dummyTexts = [], dummyAudios = [], dummyImages = [], dummyBinaries = [];
    public Dictionary<string, prSkel> dummySkels = [];

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        if (!o["data"].Exists) return;
        foreach (var file in o["data"]["files"].Items) ReadFile(file, file["key"].AsText());
        if (o["additional_data"]["type"].Exists) viewStr = o["additional_data"]["type"].AsText();
        if (viewStr == "welcome_scene") view = View.Welcome;
        isAnswersItemAlwaysCorrect = true;
        AnswerStarsCount = 0;
    }

    // Of two files with one name the first stays.
    void ReadFile(Json file, string key)
    {
        switch (file["type"].AsText())
        {
            case "text": dummyTexts.TryAdd(key, file["text"].AsPrepared()); break;
            case "audio": dummyAudios.TryAdd(key, file["audio"].AsText()); break;
            case "image": dummyImages.TryAdd(key, file["image"].AsText()); break;
            case "binary": dummyBinaries.TryAdd(key, file["binary_file_url"].AsText()); break;
            case "skel": dummySkels.TryAdd(key, new prSkel(this, file["skel"]) { key = key }); break;
        }
    }

    /// <summary>A text, or a skeleton; null when there is none of that name.</summary>
    public object? GetAssetByKey(FileTypes type, string key) =>
        type == FileTypes.Skel ? dummySkels.GetValueOrDefault(key) : TextsOf(type)?.GetValueOrDefault(key);

    Dictionary<string, string>? TextsOf(FileTypes type) => type switch
    {
        FileTypes.Text => dummyTexts,
        FileTypes.Audio => dummyAudios,
        FileTypes.Image => dummyImages,
        FileTypes.Binary => dummyBinaries,
        _ => null,
    };
}
