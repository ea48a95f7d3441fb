/*
 * Fills the button sheet with the game's dialogs, one action for each form. Those that end with a
 * chosen button mostly go through Ask, which opens the dialog and reports the answer in the
 * caption. Dialogs derived from CustomDialog are opened by OpenOwn and OpenInput, and only while
 * no other is up. Close looks for whatever is open and takes it down.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Every kind of dialog, opened by its button, in three languages.</summary>
public sealed class DialogsScene : ButtonSheetScene
{
    /// <summary>
    /// Builds a new array at each reading. The texts are read from t within the actions, so an
    /// opened dialog has the language chosen last.
    /// </summary>
    protected override (string Name, Action Open)[] Forms =>
    [
        ("question", () => Ask(() => DialogM.Show("info", t.Question, t.Short, [t.Yes, t.No]))),
        ("warning", () => Ask(() => DialogM.Show("warning", t.Question, t.Long, [t.Yes, t.No], fromTop: true))),
        ("notice", () => DialogM.Show("alert", "", t.Short, ["OK"])),
        ("choices", () => Ask(() => DialogM.Show("", t.Question, t.Short, [t.Other, t.Yes, t.No]))),
        ("endless",
            () => Ask(() => DialogM.Show("google", t.Question + " " + t.Question + " " + t.Question,
                string.Join(" ", Enumerable.Repeat(t.Long, 8)), [t.Other, t.Other]))),
        ("progress", ShowProgress),
        ("picture", () => Ask(() => DialogM.Show(Assets.Picture("Thumbnails/tn_map")!, t.Question, t.Short, [t.Yes, t.No]))),
        ("objects", () => Ask(() => DialogM.Show(Objects(5), t.Question, "", [t.Yes]))),
        ("list", () => Ask(() => DialogM.Show(Rows(9), t.Question, "", [t.Yes, t.No], isVertScroll: true))),
        ("popup", () => DialogM.CreatePopup(objectsTrf, new(0.9f * Math.Min(ScreenWidth, 600), 100), t.Short,
            2, ranOut => Say(ranOut ? "The popup left" : "The popup was touched"))),
        ("ticks", () => DialogM.CreateCheckBoxDialog(objectsTrf,
            [new("music", t.Yes, true), new("voice", t.Other, false), new("long", t.Short, true)],
            (isOn, id) => Say($"{id} {isOn}"), _ => Say("OK"), _ => Say("Flag"), _ => DialogM.Destroy())),
        ("rating", () => Rate(["Graphics", "Voiceover", "Interesting"], t.Question)),
        ("custom", () => OpenOwn(t.No)),
        ("own, one button", () => OpenOwn("")),
        ("input", OpenInput),
        ("one rating", () => Rate(["Overall"], "")),
        ("gate", () => Captcha.Show(t.Question, t.Short, dialogPosZ).callbackOk = isRight => Say(isRight ? "A grown-up" : "A child")),
    ];

    /// <summary>
    /// Shows the dialog first and then listens for its button. The handler removes the subscription
    /// after the first answer, so that answers of a later dialog aren't reported twice. A negative
    /// chosen means that no object was picked: answer 1 with chosen 2 reads "Answer 1, object 2",
    /// with -1 just "Answer 1".
    /// </summary>
    void Ask(Action show)
    {
        show();
        DialogM.SubscribeToButtonClick((answer, chosen) =>
        {
            Say($"Answer {answer}" + (chosen >= 0 ? $", object {chosen}" : ""));
            DialogM.UnSubscribeToButtonClick();
        });
    }

    void OpenOwn(string cancel)
    {
        // A second press while such a dialog is up does nothing.
        if (!CustomDialog.isInstance)
            new SceneObject("dialog").Add<PictureDialog>()
                .CreateObj(null, new(0.8f * Math.Min(ScreenWidth, 700), 420), new(0, 0, inputDialogPosZ), t.Question, t.Yes, cancel);
    }

    void OpenInput()
    {
        if (CustomDialog.isInstance) return;
        var dialog = new SceneObject("dialog").Add<InputDialog>();
        dialog.CreateObj(null, new(0.9f * Math.Min(ScreenWidth, 700), 0.5f * ScreenHeight), new(0, 0, inputDialogPosZ), t.Question, t.Yes, t.No);
        dialog.InputDummyText = t.Short;
        // The text is read before the dialog is destroyed, and the dialog closes only through this
        // handler when OK is pressed.
        dialog.SubscribeToOkButtonClick(() =>
        {
            Say(dialog.Text);
            dialog.HideAndDestroy();
        });
    }

    /// <summary>With something of its own in the middle.</summary>
    sealed class PictureDialog : CustomDialog
    {
        /// <summary>
        /// Empty until SetCustomObjects has run, so the base class has to call that before
        /// ArrangeCustomObjects.
        /// </summary>
        QenSprite picture = null!;

        protected override void SetCustomObjects(Vec2 size) =>
            picture = QenSprite.CreateSpriteFromTexture("picture", dialogPanel!.Object, new(150, 150), "Thumbnails/tn_snake");

        /// <summary>
        /// Takes the middle between the lower edge of the title, upper position less offset, and
        /// the top of the button row, measured from the panel's bottom at minus half its height.
        /// With 170, 20, a row of 80 and a height of 420 that is (150 - 130) / 2 = 10.
        /// </summary>
        protected override void ArrangeCustomObjects(Vec2 panelSize, float offset, float dialogUpperPosyY) =>
            picture.Object.LocalPosition = new(0, (dialogUpperPosyY - offset + ButtonRow - panelSize.Y / 2) / 2, -1);
    }

    /// <summary>
    /// The dialog must be shown first: the bar is hung on the object found by its name and placed
    /// by its size. There are no buttons, so the bar itself ends the dialog through After.
    /// </summary>
    void ShowProgress()
    {
        DialogM.Show("", t.Question, t.Short, null);
        var bar = ProgressIndicator.CreateNewObj(Scene.Find("DialogM"), new(300, 24), new(0, 4 * padding - DialogM.Size.Y, -2),
            Color.Parse("3BABA9"), Color.Parse("E5D5B8"));
        bar.SetProgress(70);
        bar.After(3, DialogM.Destroy);
    }

    /// <summary>
    /// CreateRating opens the dialog itself and tells whether it did, so Ask gets an empty action
    /// and only adds the listening. Each title gets a row of stars, and a single title hides the
    /// feedback button.
    /// </summary>
    void Rate(string[] titles, string title)
    {
        if (DialogM.CreateRating(objectsTrf, [.. titles.Select(_ => Stars())], titles, title, hideFeedbackBtn: titles.Length == 1)) Ask(() => { });
    }

    /// <summary>
    /// A row of five stars, the first three yellow and the others gray. They stand 54 apart from
    /// -108 to 108, and five times 54 is the width of 270.
    /// </summary>
    static Rating Stars()
    {
        var row = new SceneObject("Rating").Add<Rating>();
        row.size = new(270, 49);
        for (int i = 0; i < 5; i++)
            QenSprite.CreateSpriteFromTexture("star", row.Object, new(46, 46),
                "Textures/Stars/" + (i < 3 ? "star_yellow_border2" : "star_gray_border2")).Object.LocalPosition = new((i - 2) * 54, 0, -1);
        return row;
    }

    /// <summary>
    /// The remainder by 5 starts the pictures over when count is larger than their number, so names
    /// stay distinct while pictures repeat.
    /// </summary>
    static List<SceneObject> Objects(int count) =>
        [.. Enumerable.Range(0, count).Select(i => QenSprite.CreateSpriteFromTexture("object" + i, null, new(150, 150),
            "Thumbnails/" + new[] { "tn_map", "tn_snake", "tn_chat", "tn_sort", "tn_match" }[i % 5], isCollider3d: true).Object)];

    static List<SceneObject> Rows(int count) =>
        [.. Enumerable.Range(0, count)
            .Select(i => ButtonS_UI.CreateButtonS(null, Vec3.Zero, ButtonTypes.Star, new(360, 64), ButtonColors.Green, "Lesson " + (i + 1)).Object)];

    /// <summary>
    /// One press closes one thing. The gate is asked first, then the common dialog, then a custom
    /// one, so with several open they go in that order.
    /// </summary>
    protected override void Close()
    {
        if (Captcha.IsInstance) Captcha.Close();
        else if (DialogM.isShown()) DialogM.Destroy();
        else if (CustomDialog.isInstance) CustomDialog.Instance.HideAndDestroy();
    }
}
