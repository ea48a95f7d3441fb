using System.Globalization;

namespace Quendrix;

// A family that got the game from a partner sees the partner's picture for a few seconds, once a run.
public partial class LoadingProgress
{
    /// <summary>The partner whose picture is built in.</summary>
    const string OwnPartner = "partner_OWN";

    const int LongestId = 5, SmallestPicture = 5, DownloadPriority = 3;
    const float ShownSeconds = 4, LongestSeconds = 6, StepsOfTimer = 50;

    bool isPartnerBgrLoading, wasPartnerShown;

    /// <summary>The path of the partner's picture, on the server and on the device.</summary>
    public static string GetPartnerSplashPath(string id) => $"/tracking-codes/{id}.jpg";

    /// <summary>Letters, digits, "_" and "-" only: it becomes part of an address and of a file's name.</summary>
    static bool IsId(string id) => id != "" && id.All(c => char.IsAsciiLetterOrDigit(c) || c is '_' or '-');

    /// <summary>The partner whose picture the server has; empty without one.</summary>
    static string PartnerId => Settings.PartnerSplash is { Length: <= LongestId } id && IsId(id) && !id.Contains('_') ? id : "";

    static bool IsStarted => QuendrixController.mainScript is { } main && main && main.didMainStartCompletedWithHome;

    public bool IsPartnerSplashNeedDwn() => PartnerId != "" && !Storage.FileExists(GetPartnerSplashPath(PartnerId));

    /// <summary>Of the bar, before the picture as it is on a phone.</summary>
    static float UsualHeight => -Screen.Height / Settings.PartnerSplash switch { "" => 3.49f, OwnPartner => 10, _ => 2.8f };

    Picture UsualPicture()
    {
        if (PartnerId == "") return BuiltIn(Settings.PartnerSplash == OwnPartner ? "splashPartner" : "splash");
        LogarithmProgress = true;
        return StoredPicture(PartnerId) ?? BuiltIn("splashDefault");
    }

    static Picture BuiltIn(string name) => Assets.Picture("Textures/" + name) ?? TaskUtils.CreateTexture2x2(Color.White);

    static Picture? StoredPicture(string id)
    {
        Picture? stored = null;
        Storage.GetTextureFromDisk(GetPartnerSplashPath(id), picture => stored = picture);
        return IsGood(stored) ? stored : null;
    }

    static bool IsGood(Picture? picture) => picture is { Size: { X: >= SmallestPicture, Y: >= SmallestPicture } };

    /// <param name="tex">Null: the built-in one for partners, until theirs is here.</param>
    public void ShowPartnerSplash(Picture? tex)
    {
        if (wasPartnerShown) return;
        wasPartnerShown = tex;
        ShowA(false, 0, true, tex ?? BuiltIn("splashDefault"), 0, 0);
    }

    /// <summary>Shows the picture for at least four seconds; the screen stays that long even if nothing loads any more.</summary>
    /// <param name="id">Kept for the next start. Empty: the one that was kept.</param>
    /// <param name="delay">Before that the screen is out of the way.</param>
    public void DownloadAndShowPartnerSplash(string id = "", bool isShowProgressByTimer = false, float delay = 0)
    {
        if (wasPartnerShown || isPartnerBgrLoading) return;
        if (IsId(id)) Settings.PartnerSplash = id.Contains('_') ? id : id.ToUpperInvariant();
        if (!IsId(Settings.PartnerSplash)) return;
        Object.Active = true;
        isPartnerBgrLoading = true;
        StartSequence(PartnerSplash(Settings.PartnerSplash, isShowProgressByTimer, delay));
    }

    IEnumerator<Wait> PartnerSplash(string id, bool isTimed, float delay)
    {
        if (delay > 0)
        {
            SetHidden(true);
            yield return Wait.Seconds(delay);
        }
        bool isLoading = false;
        double since = Clock.Time;
        var stored = StoredPicture(id);
        ShowPartnerSplash(stored);
        if (!stored && id.Length > 3)
        {
            isLoading = true;
            Storage.GetTexture(GetPartnerSplashPath(id), Take, redownload: true, priority: DownloadPriority);
        }
        LogarithmProgress = !isTimed;
        while (Clock.Time - since < (isLoading ? LongestSeconds : ShownSeconds))
        {
            yield return Wait.Frame;
            if (isTimed)
                SetProgress(Math.Max(LeastProgress, MathF.Floor((float)(Clock.Time - since) / LongestSeconds * StepsOfTimer) * 100 / StepsOfTimer));
        }
        isPartnerBgrLoading = false;
        LogarithmProgress = true;
        if (IsStarted) Object.Active = false;

        void Take(Picture? picture)
        {
            isLoading = false;
            // The loading screen has ended already, or the picture can't be shown.
            if (!isPartnerBgrLoading || !IsGood(picture)) return;
            since = Clock.Time;
            ShowPartnerSplash(picture);
        }
    }

    /// <summary>Fetches the picture again when the features tell of a newer one.</summary>
    public static void DwnlSplashNewTs()
    {
        string id = Settings.PartnerSplash, newest = Settings.PartnerSplashTs;
        if (!Settings.IsSplashTsNew || newest == "" || !IsId(id) || !Storage.FileExists(GetPartnerSplashPath(id))) return;
        _ = ulong.TryParse(newest, CultureInfo.InvariantCulture, out ulong time);
        Storage.GetTexture(GetPartnerSplashPath(id), picture => Settings.IsSplashTsNew = !IsGood(picture), redownload: true, ts: time);
    }
}
