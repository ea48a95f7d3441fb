using System.Net.Mail;
using Quendrix.Scenes;

namespace Quendrix;

/// <summary>A parent asks for each lesson's result by e-mail. Without an address none is sent.</summary>
public sealed class ResultsMailDialog : CustomDialog
{
    const float NoteHeight = 112, LabelHeight = 30, FieldHeight = 56, DialogHeight = 520;
    const int LongestInput = 100;

    IQenText note = null!;
    QenInputText[] inputs = [];

    QenInputText NameInput => inputs[0];
    QenInputText MailInput => inputs[1];

    public static void Open()
    {
        if (isInstance) return;
        var dialog = new SceneObject("ResultsMailDialog").Add<ResultsMailDialog>();
        dialog.isDestroyOnClean = true;
        dialog.CreateObj(null, new(0.9f * DialogParts.ScreenBreadth, DialogHeight), new(0, padding, inputDialogPosZ),
            Localization.Translate("ResultsMail"), Localization.Translate("OK"), Localization.Translate("Cancel"));
        dialog.SubscribeToOkButtonClick(dialog.Submit);
        dialog.NameInput.Select();
    }

    protected override void SetCustomObjects(Vec2 size)
    {
        float width = size.X - 4 * padding;
        note = AddText("Note", "ResultsMailNote", NoteHeight, 24);
        inputs =
        [
            AddField("NameInput", "yourDisplayName", AccountScene.RealName),
            AddField("MailInput", "yourEmail", AccountScene.ResultsAddress),
        ];

        IQenText AddText(string name, string key, float height, float fontSize) => UTextCreate.CreateFitted(dialogPanel!.Object, name,
            Localization.Translate(key), new(width, height), Vec3.Zero, fontSize);

        QenInputText AddField(string name, string label, string text)
        {
            AddText(name + "Label", label, LabelHeight, 22);
            var input = QenInputText.CreateNewObj(name, dialogPanel!.Object, new(width, FieldHeight), Vec3.Zero, TextAlignment.MiddleLeft,
                fontSize: 26);
            (input.CharCountMax, input.DummyText, input.Text) = (LongestInput, "", text);
            input.SetColorScheme(ColorUtils.quendrixColors[QuendrixColors.TextDefault], ColorUtils.Sand);
            return input;
        }
    }

    protected override void ArrangeCustomObjects(Vec2 panelSize, float offset, float dialogUpperPosyY)
    {
        float y = dialogUpperPosyY - offset;
        note.gameObj.LocalPosition = new(0, y - NoteHeight / 2, -1);
        y -= NoteHeight + padding;
        foreach (var input in inputs)
        {
            dialogPanel!.Object.Find(input.Object.Name + "Label")!.LocalPosition = new(0, y - LabelHeight / 2, -1);
            input.Object.LocalPosition = new(0, y - LabelHeight, -padding / 3);
            y -= LabelHeight + FieldHeight + padding;
        }
    }

    protected override void OnUpdate()
    {
        int selected = Math.Max(0, Array.FindIndex(inputs, input => input.IsSelected));
        bool isReturn = DeviceInput.EnterWentDown;
        foreach (var input in inputs) input.UpdateInputText();
        if (isReturn && MessageBox.CloseBox()) inputs[selected].Select();
        else if (isReturn && inputs[selected] == MailInput) Submit();
        else if (isReturn || DeviceInput.KeyWentDown("Tab")) inputs[(selected + 1) % inputs.Length].Select();
    }

    void Submit()
    {
        string address = MailInput.Text.Trim();
        if (address != "" && !IsAddress(address))
        {
            note.text = Localization.Translate("badEmail");
            note.color = ColorUtils.buttonColors[ButtonColors.Red];
            if (!MailInput.IsSelected) MailInput.Select();
            return;
        }
        AccountScene.ParseJavascript($"realname={Uri.EscapeDataString(NameInput.Text.Trim())}&email={Uri.EscapeDataString(address)}");
        HideAndDestroy();
    }

    static bool IsAddress(string text) => MailAddress.TryCreate(text, out var address) && address.Address == text && address.Host.Contains('.');
}
