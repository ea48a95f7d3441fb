using Quendrix.Models;
using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;

namespace Quendrix;

/// <summary>Hands the picture or the file over, and pays for it when that worked.</summary>
public sealed partial class SharingDialog
{
    const string PicturePath = "/PrintScreen.png";

    /// <summary>A share is under way or has worked: the buttons do nothing.</summary>
    bool isBusy;
    bool isShared;

    static TaskScript? RunningTask => _LessonScene ? _LessonScene.GetCurrentTaskScript() : null;

    void Share(Destination to)
    {
        (destination, isBusy) = (to, true);
        SendEvent("willShare");
        if (isShareFromShop) ShareFile(ShareFileType.Media, Storage.GetPathWoTs(ShareFilePath));
        else StartSequence(SharePicture());
    }

    IEnumerator<Wait> SharePicture()
    {
        byte[] png = [];
        bool isWritten = false;
        // A copy, since the dialog may be closed and free its picture meanwhile.
        var copy = ((Texture)picture).Copy();
        yield return Aside.Do(() =>
        {
            png = copy.ToFlatPng();
            isWritten = Storage.WriteBytes(PicturePath, png);
            MainThread.Post(copy.Free);
        });
        if (destination == Destination.BackendOnly) Upload(png);
        else if (isWritten) ShareFile(ShareFileType.Picture, PicturePath);
        else Fail("PictureNotWritten");
    }

    void Upload(byte[] png)
    {
        var account = Account.Current;
        if (!string.IsNullOrEmpty(account.SessionKey)) Send();
        else account.LogIn(Send, (_, _) => OnSent(false));

        void Send() => account.SendAttachment(png, "screenshot.png", isImage: true, callback: OnSent);

        void OnSent(bool isSent)
        {
            if (isSent) OnShareEnd(true);
            else Fail("PictureNotSent");
        }
    }

    void ShareFile(ShareFileType type, string path)
    {
        string subject = Localization.Translate(isShareFromShop ? "shareMediaSubjText" : "sharePictureSubjText");
        string title = titleTextForSend == "" ? SourceTitle : titleTextForSend;
        var request = new ShareRequest(type, ShareText, subject, Storage.GetAbsolutePath(path) ?? path, Title: title);
        if (destination == Destination.SaveToDisk) PlatformAPIs.Outside.Save(request, outcome => OnShareEnd(outcome.IsShared, outcome.IsNew));
        else PlatformAPIs.ShareFile(request, outcome => OnShareEnd(outcome.IsShared, outcome.IsNew));
    }

    /// <summary>The lesson of a picture, or the room of a file.</summary>
    string SourceTitle => isShareFromShop ? RoomTitle : RunningTask?.CurrentTask?.lesson.title ?? "";

    static string RoomTitle => (RunningTask?.CurrentTask as TaskChooseAnswers)?.view switch
    {
        TaskChooseAnswers.View.AudioStory => Localization.Translate("AudioStoryScene"),
        TaskChooseAnswers.View.Video => Localization.Translate("VideoScene"),
        _ => Localization.Translate("MusicScene"),
    };

    string ShareText
    {
        get
        {
            string website = Installation.Settings["website"].AsText().TrimEnd('/');
            string link = website == "" ? "" : $" {website}/getapp.{(Settings.Language == "ru" ? "ru" : "en")}";
            return (titleTextForSend == "" ? "" : $"<< {titleTextForSend} >>\n\n")
                + $"{Localization.Translate(isShareFromShop ? "ThisIsFromShop" : "ThisIsFromLesson")}  << {SourceTitle} >>\n\n"
                + $"{Localization.Translate("TryThisInApp")}\n{Localization.Translate("AppName")}{link}";
        }
    }

    void Fail(string messageKey)
    {
        MessageBox.Show(Localization.Translate(messageKey));
        OnShareEnd(false);
    }

    void OnShareEnd(bool isSuccess, bool isNew = true)
    {
        isBusy = isShared = isSuccess;
        if (!isSuccess || !this) return;
        envelope.FinishAnimation().OnEnd(Hide);
        if (!isNew) return;
        Pay(Features.scoreToShareColoring);
        if (destination != Destination.BackendOnly && achievementHandler) achievementHandler.UnlockAchievement(AchievementsIds.Painter);
    }

    void Pay(int diamonds)
    {
        RunningTask?.AddTaskAdditionalScore(diamonds);
        if (DiamondScorePanel.instance) DiamondScorePanel.instance.AddAdditionalScore(diamonds);
        RunningTask?.SaveResult();
        // Above the message that says where the file went.
        var fly = ScoreFly.Show(Object, $"+{diamonds}", new(0, 0.18f * ScreenHeight, 0));
        fly.Position = fly.Position.WithZ(PosZ - padding);
        soundControl?.PlayNewAudioOnce(soundControl.successClip);
    }

    void SendEvent(string response)
    {
        var (request, place) = destination switch
        {
            Destination.SaveToDisk => ("downldFileToDisk", "disk"),
            Destination.Email => ("sendPictureToContest", "contest_email"),
            _ => ("sharePicture", "unknown"),
        };
        var properties = new Dictionary<string, object> { ["request"] = request, ["destination"] = place, ["timesShown"] = 0, ["timesShared"] = 0 };
        if (destination != Destination.SaveToDisk) properties["response"] = response;
        Main.SendEvent("shareShown", properties);
    }
}
