/*
 * Keeps one alphabet per backend language in a static list, and makes an empty one when a language
 * is first asked for. UpdateFromJson then picks a picture resolution, sets the paths and the
 * archive's size and time stamp, builds the letters and looks for their files. Whether the
 * pictures are there is remembered once it is true, and looked up again as long as it isn't.
 */
namespace Quendrix;

/// <summary>For each letter of a language, pictures of things that begin with it.</summary>
public sealed class Alphabet
{
    const int UnknownZipSize = 1024 * 1024;

    static readonly List<Alphabet> alphabets = [];

    /// <summary>The server's time stamps: of the alphabet, from the lesson index; and of the pictures, from the alphabet read last.</summary>
    public static ulong remoteTs, remoteZipTs;

    /// <summary>Null until the alphabet was read.</summary>
    public Letter[]? letters;
    public string imagesPath { get; private set; } = PathFor(Settings.BestResolution);
    public string imagesZipPath = "";
    public long imagesZipSize;
    bool imagesDownloaded, needAssetsUpdate;

    Alphabet(string language) => Language = language;

    public string Language { get; }
    public bool UpdatedFromJson { get; private set; }

    /// <summary>British and American English share one alphabet.</summary>
    public static Alphabet GetByLanguage(string language)
    {
        string shared = Localization.GetBackendLanguageName(language);
        var known = alphabets.Find(alphabet => alphabet.Language == shared);
        if (known == null) alphabets.Add(known = new Alphabet(shared));
        return known;
    }

    /// <summary>The alphabet of the child's language, once all its pictures are on the device.</summary>
    public static Alphabet? WithPictures() => GetByLanguage(Settings.Language) is { ImagesDownloaded: true } alphabet ? alphabet : null;

    /// <summary>
    /// Forgets only the remembered answers and deletes no file: the next read of ImagesDownloaded
    /// looks in the storage again.
    /// </summary>
    public static void ResetAllAlphabets() => alphabets.ForEach(alphabet => alphabet.imagesDownloaded = false);
    public static string PathFor(string resolution) => $"/lessons/alphabets/images/raster/{resolution}/";
    /// <summary>
    /// A stamp of 0 counts as not known, and the one from the lesson index takes its place.
    /// </summary>
    public static ulong getRemoteZipTs() => remoteZipTs != 0 ? remoteZipTs : remoteTs;

    public void UpdateFromJson(string json)
    {
        if (!Json.TryParse(json, out var o))
        {
            Dbg.LogWarning($"The alphabet \"{Language}\" is no JSON.");
            return;
        }
        var images = o["multimedia"]["images"];
        var pictures = o["letters"].Items.SelectMany(letter => letter["images"].Items).Select(image => image["image"]["raster"].AsText());
        // For each width, counts the pictures that are already on the device, so that the choice
        // of resolution can take them into account.
        string resolution = Settings.ResolutionOf(images["zip_sizes"],
            width => (pictures.Count(picture => Storage.FileExists(PathFor(width) + picture)), default));
        // Must be set before the letters are built, because each Image copies this path into its
        // own when it is constructed.
        imagesPath = PathFor(resolution);
        imagesZipPath = imagesPath + images["zip_name"].AsText();
        var size = images["zip_sizes"][resolution];
        // A size that is missing, no number or below 2 is replaced by 1,048,576 bytes.
        imagesZipSize = size.IsNumber && size.AsLong() >= 2 ? size.AsLong() : UnknownZipSize;
        ulong localizedTs = images["zip"]["created_ts_localized"][resolution].AsULong();
        remoteZipTs = localizedTs != 0 ? localizedTs : images["zip"]["created_ts"][resolution].AsULong();
        // Without a list, the letters read earlier stay.
        if (o["letters"].IsArray) letters = o["letters"].Each(letter => new Letter(this, letter));
        UpdatedFromJson = true;
        CheckAllLocalImages();
    }

    /// <summary>
    /// False before any letters were read, but true for an empty list, since nothing is missing
    /// then. Stops at the first missing file.
    /// </summary>
    public bool CheckAllLocalImages() =>
        imagesDownloaded = letters?.All(letter => letter.images.All(image => Storage.FileExists(image.imagePath))) ?? false;

    /// <summary>
    /// While the answer is false, each read checks the files again, so finished downloads are
    /// noticed without a call. Once true, it stays so until it is set or reset.
    /// </summary>
    public bool ImagesDownloaded { get => imagesDownloaded || CheckAllLocalImages(); set => imagesDownloaded = value; }

    /// <summary>An update was requested, or pictures are missing.</summary>
    public bool NeedAssetsUpdate { get => needAssetsUpdate || !ImagesDownloaded; set => needAssetsUpdate = value; }

    public string? GetRandomTexturePathForLetter(string letter)
    {
        // If a letter is listed twice, the last entry counts. The result is null for an unknown
        // letter or one without pictures.
        if (letters != null) return letters.LastOrDefault(candidate => candidate.letter == letter)?.RandomImage?.imagePath;
        Dbg.LogWarning("Letters are NULL.");
        return null;
    }

    public sealed class Letter(Alphabet alphabet, Json o)
    {
        public int letterId = o["id"].AsInt();
        public string letter = o["letter"].AsText();
        public Image[] images = o["images"].Each(image => new Image(alphabet, image));

        public Image? RandomImage => images.Length > 0 ? images[Chance.Below(images.Length)] : null;
        public Image? FirstImage => images.FirstOrDefault();
    }

    public sealed class Image(Alphabet alphabet, Json o)
    {
        public int id = o["id"].AsInt();
        public string imagePath = alphabet.imagesPath + o["image"]["raster"].AsText();
    }
}
