using Quendrix.Models.Tasks;

namespace Quendrix;

public sealed partial class LessonScene
{
    /// <summary>Offers this lesson's sticker. The album is the last lesson of its group, and must be on the device.</summary>
    public void GetStickerImageFromStickersScene()
    {
        int[] group = lesson?.GetTagProp().lessonIds ?? [];
        if (group.Length == 0 || Lesson.GetLessonByNumber(group[^1]) is not { } album) return;
        string json = Lesson.GetLocalLessonJson(album);
        if (json == "" || album != lesson && !album.UpdateFromJson(json, Lesson.TaskParsing.FullTaskParsing)) return;
        var stickers = album.tasks?.OfType<TaskChooseAnswers>().FirstOrDefault(task => task.view == TaskChooseAnswers.View.Stickers);
        if (stickers is null) return;

        string path = stickers.answers.ElementAtOrDefault(Array.IndexOf(group, lesson!.number))?.imagePaths.FirstOrDefault() ?? "";
        Storage.GetTextureFromDisk(path, picture => OfferSticker(picture, $"#///{album.number}/{stickers.taskId}"));
    }

    static void OfferSticker(Picture? picture, string link)
    {
        string title = Localization.Translate("You got a sticker!"), question = Localization.Translate("StickerQuestion");
        string[] answers = [Localization.Translate("Cancel"), Localization.Translate("YES")];
        if (TextureUtils.IsShowable(picture)) DialogM.Show(picture, title, question, answers);
        else DialogM.Show("", title, question, answers);
        DialogM.PointOut(1);
        mainScript.StartSequence(EncourageData.PlayNextEncourageIe("[sticker]album"));
        DialogM.SubscribeToButtonClick(answer =>
        {
            DialogM.UnSubscribeToButtonClick();
            voiceOver4Answers.StopAudio();
            if (answer == 1) mainScript.deepLinkCtrl.Goto(link, withoutDialogs: true);
        });
    }
}
