/*
 * Builds a panel with one check box per item, an OK button below them and up to two corner
 * buttons, then lets it drop to the middle of the screen. Begin makes the panel the current
 * dialog, rows and buttons are placed from its upper edge down, and Enter moves it in and darkens
 * the screen.
 */
namespace Quendrix;

// Settings to tick, and OK.
public partial class DialogM
{
    public record struct CbDialogItem(string id, string text, bool state);

    /// <summary>Shows a dialog of check boxes, unless another dialog is open. OK closes it; the caller handles the other buttons.</summary>
    /// <param name="onCheckbox">Gets the new state and the row's id at every change.</param>
    public static void CreateCheckBoxDialog(SceneObject? parentTrf, CbDialogItem[] cbItems, Action<bool, string> onCheckbox,
        Action<string>? onOkBtn = null, Action<string>? onFlagBtn = null, Action<string>? onCloseBtn = null)
    {
        if (isShown()) return;
        float width = 0.8f * DialogParts.ScreenBreadth, rows = 5 * padding * cbItems.Length;
        // Positions count from the panel's centre, so top is its upper edge. The button ends at
        // top - 6 * padding - rows - 50, which leaves two paddings below it.
        float height = 8 * padding + rows + 50, top = height / 2;
        var dialog = Begin(Type.Checkbox, "CheckboxDialog", parentTrf, "panelBorder", new(width, height));
        for (int i = 0; i < cbItems.Length; i++)
        {
            var (id, text, state) = cbItems[i];
            var row = CheckBoxWithLabel.CreateObj(id + "Checkbox", dialog.Object, new(width - 5 * padding, 4 * padding),
                text, ColorUtils.buttonColors[ButtonColors.BlueDisabled]);
            row.Object.LocalPosition = new(0, top - 6 * padding - 5 * padding * i, -1);
            // Ticked before subscribing, so that the initial state is not reported as a change.
            if (state) row.Check();
            row.SubscribeToToggleCheck(onCheckbox, id);
        }
        var ok = AddButton(dialog.Object, new(0, top - 6 * padding - rows - 25, -1), ButtonTypes.NoIcon,
            new(width - 5 * padding, 50), ButtonColors.Blue, 0, Localization.Translate("OK"));
        ok.SubscribeOnButtonClick(onOkBtn);
        dialog.buttons = [ok];

        float x = width / 2 - 2 * padding;
        AddCornerButton(ButtonTypes.Close, ButtonColors.Blue, onCloseBtn);
        AddCornerButton(ButtonTypes.FlagSolid, ButtonColors.Red, onFlagBtn);

        dialog.exit = new(0, ScreenHeight);
        dialog.Enter(dialog.exit, dialogPosZ, 0, RiseSeconds, OtherShade, OtherShadeSeconds);

        void AddCornerButton(ButtonTypes type, ButtonColors color, Action<string>? action)
        {
            // Without an action there is no button and x stays, so a lone flag takes the corner.
            if (action is null) return;
            ButtonS_UI.CreateButtonS(dialog.Object, new(x, top - 0.5f * padding, -1), type, new Vec2(45, 45), color, borderWidth: 4)
                .SubscribeOnButtonClick(action);
            x -= padding + 45;
        }
    }
}
