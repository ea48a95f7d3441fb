/*
 * Lays out the gate's panel, moves it in and out, and shows the sum with what is typed so far.
 * Build has to run before Enter, which shrinks the OK button that Build makes and lets it pop up
 * on arrival. The buttons call Type, Check and GoBack, and these come back to ShowQuestion, Refuse
 * or HideAndDestroy. Once HideAndDestroy has set isLeaving, further input is ignored until the
 * panel is destroyed.
 */
namespace Quendrix;

// From top to bottom: what it is for, the sum, the keys, and OK.
public sealed partial class Captcha
{
    const int LongestAnswer = 10;
    const float KeySize = 76, OkHeight = 60, QuestionHeight = 76;

    static readonly Color wrongColor = new(1, 0, 0);

    IQenText questionText = null!;
    ButtonS_UI ok = null!;
    QenSprite? overlay;
    Vec3 start;

    static Color QuestionColor => ColorUtils.quendrixColors[QuendrixColors.Blue];

    void Build(Sprite panel, string header, string note, string okText, string keys)
    {
        // y is the lower edge of what is laid out so far, negative and falling: each block takes
        // off its height and a gap, so that at the end -y is the panel's height.
        float width = Math.Min(ScreenWidth - 2 * padding, 0.55f * ScreenHeight), y = -3 * padding;
        // Hangs below a point that moves to the upper edge when the height is known.
        var content = new SceneObject("Content", Object);
        var room = new Vec2(width - 6 * padding, 0.1f * ScreenHeight);

        y -= DialogParts.AddText(content, "Header", header, room, 40, TextAlignment.UpperCenter, y).Height() + padding;
        // Created empty, so that the link setting is in place before the address is assigned. The
        // height is read only after that, when the text is known.
        var noteText = DialogParts.AddText(content, "Note", "", room.WithY(0.15f * ScreenHeight), 24, TextAlignment.UpperCenter, y);
        // An address is to be read, not touched. It may begin a new line behind each "/".
        noteText.ForceNotCreateTextLink = true;
        noteText.text = note.Replace("/", "/" + TextUtils.spaceHair);
        y -= noteText.Height() + 1.5f * padding;

        var field = TaskUtils.CreatePanel(content, new(0, y - QuestionHeight / 2, -0.5f),
            new(width - 8 * padding, QuestionHeight), radiusScale: 0.8f, QuendrixColors.White);
        field.Object.Name = "Field";
        questionText = UTextCreate.CreateUiTextGO(content, "Question");
        questionText.Init(new(width - 12 * padding, QuestionHeight), 10, 52, QuestionColor, "", pivot: new(0.5f, 0.5f));
        questionText.gameObj.LocalPosition = new(0, y - QuestionHeight / 2, -1);
        y -= QuestionHeight + 1.5f * padding;

        y = AddKeys(content, keys, y) - 1.5f * padding;
        ok = ButtonS_UI.CreateButtonS(content, new(0, y - OkHeight / 2, -1), ButtonTypes.NoIcon,
            new(3 * KeySize + 2 * padding, OkHeight), ButtonColors.Green, okText, fontMaxSize: 36);
        ok.Object.Name = "ButtonOk";
        ok.SubscribeOnButtonClick((int _) => Check());
        y -= OkHeight + 2.5f * padding;

        // With y at -600 the panel is 600 high and the content moves up by 300, which puts the
        // content's zero on the panel's upper edge.
        panel.Size = new(width, -y);
        content.LocalPosition = new(0, -y / 2, 0);
        var close = ButtonS_UI.CreateButtonS(Object, new(width / 2 - 1.6f * padding, -y / 2 - 1.6f * padding, -2),
            ButtonTypes.Close, new Vec2(52, 52), ButtonColors.Red);
        close.Object.Name = "buttonBack";
        close.SubscribeOnButtonClick((int _) => GoBack());
        // This also empties typed, so that ShowQuestion begins with the bare sum.
        GetNewAnswerQuestion();
        ShowQuestion();
    }

    /// <returns>Where they end.</returns>
    float AddKeys(SceneObject parent, string keys, float y)
    {
        const int inRow = 3;
        for (int i = 0; i < keys.Length; i++)
        {
            // A variable of its own for each turn: the click handler keeps it, while i would have
            // reached keys.Length by the time of a click.
            char key = keys[i];
            if (i > 0 && i % inRow == 0) y -= KeySize + padding;
            // i % 3 - 1 gives the columns -1, 0 and 1 about the middle. The usual twelve keys fill
            // four rows, with a new one at i = 3, 6 and 9.
            var place = new Vec3((i % inRow - 1) * (KeySize + padding), y - KeySize / 2, -1);
            var button = ButtonS_UI.CreateButtonS(parent, place, ButtonTypes.NoIcon, new(KeySize, KeySize),
                spiteName: key == Backspace ? "backspace_round" : "button2");
            if (key == Backspace) button.ButtonSprite.Color = Color.White;
            else button.CreateCaptionText(new(2 * KeySize, KeySize), key.ToString());
            button.Object.Name = "Key_" + key;
            button.SubscribeOnButtonClick((int _) => Type(key));
        }
        return y - KeySize;
    }

    /// <summary>
    /// What is typed takes the place of the "?": "58+63=?" with "12" typed reads "58+63=12".
    /// </summary>
    void ShowQuestion() => questionText.text = typed == "" ? question.Text : question.Text.TrimEnd('?') + typed;

    void Enter(Vec3 rest, Vec3 from)
    {
        start = from;
        Object.LocalPosition = from;
        ok.Object.LocalScale = nearZeroVector;
        Object.MoveLocallyTo(rest, RiseSeconds).Ease(Ease.OutSine).Then(() =>
        {
            ok.Object.ScaleTo(1, PopSeconds).Ease(Ease.OutBack);
            soundControl?.PlayNewAudioOnce(soundControl.dragSound);
        });
        // Hangs beside the panel under the same parent, one unit behind it, so that it doesn't
        // move along with the panel.
        overlay = TaskUtils.OverlayFadeIn(Object.Parent, rest.Z + 1, Shade, ShadeSeconds);
        DialogParts.Gate = this;
        DialogParts.PauseLesson();
    }

    /// <summary>Rejects the answer and asks another sum, so that trying one number after the other doesn't help.</summary>
    void Refuse()
    {
        // The sum and typed change at once, but the old text stays, in red, until the shaking
        // ends. A key typed meanwhile already counts for the new sum and shows it sooner.
        GetNewAnswerQuestion();
        questionText.color = wrongColor;
        Object.ShakePosition(new(8, 0, 0), 0.3f, swingsPerSecond: 20, randomness: 0).Then(() =>
        {
            questionText.color = QuestionColor;
            ShowQuestion();
        });
    }

    /// <summary>Goes on upwards.</summary>
    public void HideAndDestroy()
    {
        if (isLeaving) return;
        isLeaving = true;
        // Drops both callbacks, which is why Check and GoBack copy theirs before they call this
        // method and invoke the copy afterwards.
        UnSubscribeToButtonClick();
        foreach (var button in Object.GetAllBelow<ButtonS>()) button.Enabled = false;
        TaskUtils.OverlayFadeOut(overlay, 0.2f);
        // The start mirrored through the parent's origin: a gate that rose from y = -1.1 *
        // ScreenHeight leaves to +1.1 * ScreenHeight.
        Object.MoveLocallyTo(new Vec3(-start.X, -start.Y, start.Z), LeaveSeconds).Then(() => TaskUtils.DestroyTrf(Object));
    }

    protected override void OnDestroy()
    {
        // The overlay is no child of the panel and needs its own end. CreateCaptcha can destroy an
        // older gate without HideAndDestroy, and then nothing has faded it out.
        if (overlay) overlay!.Object.Destroy();
        DialogParts.PauseLesson();
    }
}
