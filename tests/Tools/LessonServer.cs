/*
 * Copies the shipped lessons into a temporary folder and runs a ContentServer on it, so that a
 * test can alter what is offered while the shipped files stay as they are. Edits go through one
 * DataFolder on that same folder: a file is read, changed in memory and written back to its path.
 * Lesson data is spread over the catalogue, a JSON file per lesson and a zip of pictures, so the
 * larger methods change several of these together to keep them consistent.
 */
using Quendrix.Testing;

namespace Quendrix.Tests;

/// <summary>Offers the lessons that ship with the game, and new versions of them.</summary>
sealed class LessonServer : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("quendrix-server-").FullName;
    readonly DataFolder content;

    public LessonServer()
    {
        content = new DataFolder(folder);
        var shipped = new DataFolder(Path.Combine(AppContext.BaseDirectory, "assets", "Preloaded"));
        foreach (var path in shipped.List("/")) content.Write(path, shipped.ReadBytes(path)!, toDisk: false);
        Server = new ContentServer(folder);
    }

    public ContentServer Server { get; }
    public string Settings => $$"""{ "hosts": { "production": ["{{Server.Host}}"] } }""";
    public string Catalogue => content.ReadText(CataloguePath)!;

    const string CataloguePath = "/api/vornelia/v6/lessons/en-gb/level1.json";
    public static string JsonPath(int lesson) => $"/lessons/json/en-gb/lesson-{lesson}.json";
    public static string PicturesPath(int lesson) => $"/lessons/images/raster/{lesson}/1024/images.zip";

    /// <summary>Another title, and one byte more in each picture.</summary>
    /// <param name="later">How much the time stamps grow.</param>
    public void Renew(int lesson, string version = "2.0.0", int later = 100)
    {
        // The version and time stamp stand in the catalogue, further stamps in the lesson's own
        // file; with the default, a stamp of 500 becomes 600 in each. Only width 1024 is renewed,
        // so a width added earlier keeps its stamp and pictures.
        Change(CataloguePath, catalogue =>
        {
            foreach (var (name, entries) in catalogue.Members)
                if (name.StartsWith("lessons"))
                    foreach (var entry in entries.Items.Where(entry => entry["number"].AsInt() == lesson))
                        (entry["version"], entry["ts"]) = (version, entry["ts"].AsLong() + later);
        });
        Change(JsonPath(lesson), json =>
        {
            json["title"] = "New";
            json["ts"] = json["ts"].AsLong() + later;
            var stamps = json["multimedia"]["images"]["zip"]["created_ts"];
            stamps["1024"] = stamps["1024"].AsLong() + later;
        });
        ChangeArchive(lesson, files => files.Select(file => (file.Path, (byte[])[.. file.Content, 0])));
    }

    /// <summary>The lesson's pictures, as they are, in one more width.</summary>
    public void AddWidth(int lesson, int width)
    {
        var path = PicturesPath(lesson);
        // Serves for the archive's address and for the names inside it: with 2048, "/1024/"
        // becomes "/2048/".
        string Other(string name) => name.Replace("/1024/", $"/{width}/");
        content.Write(Other(path), Zip.Pack(Zip.Read(content.ReadBytes(path)!).Select(item => (Other(item.Path), item.Read()))), toDisk: false);
        Change(JsonPath(lesson), json =>
        {
            var images = json["multimedia"]["images"];
            images["raster"]["paths"][$"{width}"] = Other(images["raster"]["paths"]["1024"].AsText());
            foreach (var fact in new[] { "sizes", "created_ts" }) images["zip"][fact][$"{width}"] = images["zip"][fact]["1024"].AsLong();
        });
    }

    /// <summary>The same lessons in one more language. Without them there is only its name.</summary>
    public void AddLanguage(string code, string name, bool withLessons)
    {
        Change("/api/vornelia/v6/languages.json", languages => languages["languages"].Add(Json.Parse(
            $$"""{"name":"{{code}}","localized_full_name":"{{name}}","full_name":"{{name}}","locales":[{"name":"{{code}}","client_name":"{{code}}"}]}""")));
        // Copies the catalogue as it is now; a later Renew changes only the en-gb one.
        if (withLessons) content.Write(CataloguePath.Replace("en-gb", code), Catalogue);
    }

    public void ChangeArchive(int lesson, Func<IEnumerable<(string Path, byte[] Content)>, IEnumerable<(string, byte[])>> change)
    {
        var path = PicturesPath(lesson);
        // The list unpacks every picture before the same path is overwritten.
        var files = Zip.Read(content.ReadBytes(path)!).Select(item => (item.Path, item.Read())).ToList();
        content.Write(path, Zip.Pack(change(files)), toDisk: false);
    }

    public void Offer(string path, byte[] bytes) => content.Write(path, bytes);

    public void Change(string path, Action<Json> change)
    {
        // The file must already exist; Offer can add a new one.
        var json = Json.Parse(content.ReadText(path)!);
        change(json);
        content.Write(path, json.ToString());
    }

    public void Dispose()
    {
        // The server stops first, because it works on the folder that is deleted next.
        Server.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
