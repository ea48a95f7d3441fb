using System.Globalization;

namespace Quendrix;

/// <summary>What belongs to a lesson besides its record, and how old the copy on the device is.</summary>
public sealed partial class Lesson
{
    /// <summary>The names are parts of preference keys.</summary>
    public enum AssetType
    {
        jsonFile, imagesZip, imagesLocalizedZip, audiosZip, audiosLocalizedZip, skelAudiosZip, alphabetImagesZip, iconFile, jsonResult,
        /// <summary>All of them.</summary>
        assetsAmount, allAssets = assetsAmount
    }

    /// <summary>One kind of asset of one lesson. Time stamps are the server's, in seconds.</summary>
    public sealed class AssetsMeta(Lesson lesson, AssetType type)
    {
        ulong? cached;

        public ulong remoteTs, lastModTs;
        /// <summary>Of the copy on the device.</summary>
        public ulong cachedTs { get => cached ??= lesson.ReadCachedTimestamp(type); set => cached = value; }
        /// <summary>The download must fetch it again.</summary>
        public bool needsUpdate;
        /// <summary>The folder of the unpacked files, the archive's name and its bytes.</summary>
        public string path = "", name = "";
        public int size;
    }

    AssetsMeta?[] assets = new AssetsMeta?[(int)AssetType.assetsAmount];

    public AssetsMeta Asset(AssetType type) => assets[(int)type] ??= new(this, type);

    /// <summary>Each language has its own.</summary>
    public static bool isAssetLocalized(AssetType type) =>
        type is not (AssetType.imagesZip or AssetType.audiosZip or AssetType.skelAudiosZip or AssetType.iconFile);

    public string HashForAssetType(AssetType type) => KeyOf(type, language);
    string KeyOf(AssetType type, string ofLanguage) =>
        $"lesson_{number.ToString(CultureInfo.InvariantCulture)}{(isAssetLocalized(type) ? ofLanguage : "all")}_ts_{type}";

    public ulong ReadCachedTimestamp(AssetType type) =>
        ulong.TryParse(Installation.Preferences.GetText(HashForAssetType(type)), CultureInfo.InvariantCulture, out ulong ts) ? ts : 0;

    public void StoreCachedTimestamp(AssetType type, ulong ts) =>
        Installation.Preferences.SetText(HashForAssetType(type), ts.ToString(CultureInfo.InvariantCulture));

    /// <summary>The copy on the device is now the server's.</summary>
    public void StoreCachedTimestampAsRemote(AssetType type)
    {
        var meta = Asset(type);
        meta.cachedTs = meta.remoteTs;
        StoreCachedTimestamp(type, meta.remoteTs);
    }

    public void AssetTypeFullyDownloaded(AssetType type) => StoreCachedTimestampAsRemote(type);

    public static void ClearAllCachedTimestamps()
    {
        var languages = Localization.GetAvailableLangShortCodes();
        foreach (var lesson in lessons)
            for (var type = AssetType.jsonFile; type < AssetType.assetsAmount; type++)
                foreach (string language in languages) Installation.Preferences.Delete(lesson.KeyOf(type, language));
    }

    void UpdateAssetMetaFromJson(Json zip, AssetType type, string resolution, string path)
    {
        string suffix = type is AssetType.imagesLocalizedZip or AssetType.audiosLocalizedZip ? "_localized" : "";
        var meta = Asset(type);
        meta.name = zip["name" + suffix].AsText();
        meta.path = path;
        meta.size = resolution == "" ? zip["size" + suffix].AsInt() : zip["sizes" + suffix][resolution].AsInt();
        var ts = zip["created_ts" + suffix];
        meta.remoteTs = (resolution == "" ? ts : ts[resolution]).AsULong();
    }

    public static bool AssetTypeIsPrimary(AssetType type) => type is AssetType.imagesZip or AssetType.audiosLocalizedZip;

    /// <summary>With siblings, all sounds or all pictures together.</summary>
    public void AssetTypeSetNeedsUpdate(AssetType type, bool value, bool shouldSetSibling)
    {
        AssetType[] types = type switch
        {
            AssetType.assetsAmount => Enum.GetValues<AssetType>()[..assets.Length],
            _ when !shouldSetSibling => [type],
            AssetType.audiosZip or AssetType.audiosLocalizedZip or AssetType.skelAudiosZip =>
                [AssetType.audiosZip, AssetType.audiosLocalizedZip, AssetType.skelAudiosZip],
            AssetType.imagesZip or AssetType.imagesLocalizedZip => [AssetType.imagesZip, AssetType.imagesLocalizedZip],
            _ => [],
        };
        foreach (var each in types) Asset(each).needsUpdate = value;
    }

    public ulong RemoteIconVersion => isSynthetic ? 0 : Asset(AssetType.iconFile).remoteTs;
    public ulong LocalIconVersion => isSynthetic ? 0 : Asset(AssetType.iconFile).cachedTs;

    /// <summary>Setting it to false notes that the newest icon is there.</summary>
    public bool NeedIconUpdate
    {
        get => LocalIconVersion < RemoteIconVersion;
        set
        {
            if (!value && !isSynthetic) StoreCachedTimestampAsRemote(AssetType.iconFile);
        }
    }

    /// <summary>A new major version brings new pictures and sounds.</summary>
    public bool NeedAssetsUpdate
    {
        get
        {
            var saved = Settings.SavedVersionForLesson(this);
            if (saved?.major == version.major) return false;
            Dbg.Log($"Lesson #{number}_{language} (v{version}!={saved?.ToString() ?? "NULL"}) needs assets update: True");
            return true;
        }
    }
}
