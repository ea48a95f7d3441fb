using System.Text;

namespace Quendrix.Brivo2d;

/// <summary>
/// A level as it is shipped and downloaded: a zip with the objects, the map, the texts, pictures and sounds. It is data
/// only, and is read in memory: no name in it ever becomes a path on the disk.
/// </summary>
public sealed class LevelBundle
{
    public const string ObjectsFile = "level.json", MapFile = "map.txt", TextsFile = "texts.tsv";

    /// <summary>The most bytes of a bundle, packed or unpacked.</summary>
    public const int LargestContent = 64 << 20;

    public Json Objects { get; private set; } = Json.Missing;
    public LevelMap Map { get; private set; } = new("");
    public string? Texts { get; private set; }
    public SpriteCollection Pictures { get; } = new("level");
    public Dictionary<string, AudioClip> Sounds { get; } = [];

    /// <summary>Reads a bundle, on any thread. Throws when the archive or its JSON is damaged.</summary>
    public static LevelBundle Read(byte[] archive)
    {
        var bundle = new LevelBundle();
        var items = Zip.Read(archive).FindAll(item => !item.IsFolder);
        if (items.Sum(item => (double)item.Size) > LargestContent) throw new LevelException("The bundle holds too much");
        foreach (var item in items) bundle.Add(item.FileName, item.Read());
        return bundle.Objects.IsObject ? bundle : throw new LevelException($"There is no \"{ObjectsFile}\"");
    }

    void Add(string file, byte[] content)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        if (file == ObjectsFile) Objects = Json.Parse(Text());
        else if (file == MapFile) Map = new(Text());
        else if (file == TextsFile) Texts = Text();
        else if (Path.GetExtension(file) == ".svg") Pictures.Add(name, VectorPicture.Decode(content, name));
        else if (Path.GetExtension(file) == ".png") Pictures.Add(name, Texture.Decode(content, name));
        else if (Path.GetExtension(file) is ".ogg" or ".mp3") Sounds[name] = AudioClip.FromBytes(name, content);

        string Text() => Encoding.UTF8.GetString(content).TrimStart('\uFEFF');
    }

    public void Free() => Pictures.Free();
}
