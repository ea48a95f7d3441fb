namespace Quendrix;

/// <summary>The page "AdressCheck": a parent writes where lessons on paper should go. Its message is the address as one text.</summary>
public sealed class AddressForm : NativeForm
{
    const float Widest = 520, Tallest = 640, Inset = 30, TitleHeight = 56, NoteHeight = 110, ButtonHeight = 64;
    const int LongestAddress = 400;

    /// <summary>Anything shorter can't be a name, a street and a town.</summary>
    const int ShortestAddress = 10;

    QenInputText address = null!;
    IQenText note = null!;

    protected override void Build(Vec2 room)
    {
        var size = new Vec2(Math.Min(room.X, Widest), Math.Min(room.Y, Tallest));
        float width = size.X - 2 * Inset, top = size.Y / 2 - Inset, buttonY = -top + ButtonHeight / 2;
        TaskUtils.CreateSpriteFromCollection("AddressPanel", Object, size, "ButtonIconCollection", "panelBorder", border: 0.5f)
            .Object.LocalPosition = Vec3.Zero;
        UTextCreate.CreateFitted(Object, "AddressTitle", Localization.Translate("AddressFormTitle"), new(width, TitleHeight),
            new(0, top - TitleHeight / 2, -1), maxSize: 38, style: FontStyle.Bold);
        note = UTextCreate.CreateFitted(Object, "AddressNote", Localization.Translate("AddressFormNote"), new(width, NoteHeight),
            new(0, top - TitleHeight - NoteHeight / 2, -1), maxSize: 24);

        float fieldTop = top - TitleHeight - NoteHeight - padding, fieldBottom = buttonY + ButtonHeight / 2 + 2 * padding;
        address = AddField("AddressField", new(width, fieldTop - fieldBottom), fieldTop, Localization.Translate("AddressFormPlaceholder"),
            QenInputText.Flag.Multiline);
        address.CharCountMax = LongestAddress;
        address.Select();
        ButtonS_UI.CreateButtonS(Object, new(0, buttonY, -5), ButtonTypes.NoIcon, new(Math.Min(width, 340), ButtonHeight), ButtonColors.Red,
            Localization.Translate("AddressFormSend"), fontMaxSize: 32).Named("AddressSend", Submit);
    }

    void Submit()
    {
        string text = address.Text.Trim();
        if (text.Length >= ShortestAddress)
        {
            Send(text);
            return;
        }
        note.text = Localization.Translate("AddressFormIncomplete");
        note.color = ColorUtils.buttonColors[ButtonColors.Red];
        if (!address.IsSelected) address.Select();
    }
}
