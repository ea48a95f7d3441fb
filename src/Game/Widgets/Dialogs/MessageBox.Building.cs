/*
 * Builds message boxes and sliding panels from two registered templates, for the rest of the class
 * to animate, close and remove. Show and ShowAsPanel take the same path: Create makes the object
 * and adds it to the shared list of instances, Build stacks the contents and returns the height,
 * and Place uses the position worked out from that height. The start and end positions set here
 * are the two points between which ShowInstance and HideInstance slide the box.
 */
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Quendrix;

public partial class MessageBox
{
    /// <summary>
    /// IsTouchedElsewhere passes over objects with this name, so that pressing one box's button
    /// doesn't count as a touch elsewhere for the others.
    /// </summary>
    const string ButtonName = "ButtonHintOk", PriceMark = "#d#";
    const float ButtonHeight = 60;

    /// <summary>
    /// A module initializer runs before other code of the assembly, so the templates are there when
    /// Create asks for them by the same path.
    /// </summary>
    [ModuleInitializer]
    internal static void RegisterTemplates()
    {
        foreach (var (name, look) in (ReadOnlySpan<(string, string)>)[("MessageBox", "panelBorder"), ("MessagePanel", "panelCircle")])
            Templates.Register("Templates/Common/" + name, () =>
            {
                var panel = Sprite.Create(name, null, UiSprites.Icons, look);
                panel.Borders = Borders.All(0.5f);
                // The upper edge is the origin: Build works downwards from it into negative y, and
                // positions are those of the top.
                panel.Anchor = Anchor.UpperCenter;
                panel.Object.Add<ItemAnim>();
                panel.Object.Add<MessageBox>();
                return panel.Object;
            });
    }

    /// <summary>Shows a message; words in braces are links.</summary>
    /// <param name="iEffectMode">How it comes; -1: it waits for <see cref="ShowInstance"/>.</param>
    /// <param name="isProtected">Stays when a task is cleaned up.</param>
    public static MessageBox Show(string hint, string title = "", int iEffectMode = 0, string subhint = "", bool isProtected = false, string tag = "")
    {
        var box = Create("MessageBox", isPanel: false);
        (box.isProtected, box.tagN) = (isProtected, tag);
        float width = DialogParts.ScreenBreadth - 10 * padding;
        float height = box.Build(width, hint, title, subhint, Localization.Translate("OK"));
        // Out of view beyond the left edge. Half the height as y centres the box: one that is 300
        // high has its top at 150.
        box.startPosition = new(-ScreenWidth / 2 - width - padding, height / 2, messagePosZ);
        box.Place(new(0, height / 2, messagePosZ), iEffectMode);
        return box;
    }

    /// <summary>Shows the message as a sliding panel. A last line like "50#d#" is a price in diamonds.</summary>
    /// <param name="startPos">Its upper edge while it is hidden.</param>
    /// <param name="endPos">Its lower edge while it is shown.</param>
    /// <param name="modeStr">What its events tell.</param>
    /// <param name="buttonName">Empty: no button.</param>
    public static MessageBox ShowAsPanel(string hint, Vec2 startPos, Vec2 endPos, string title = "",
        string modeStr = "", string buttonName = "", int iEffectMode = 0)
    {
        var box = Create("MessagePanel", isPanel: true);
        box.modeStr = modeStr;
        float height = box.Build(DialogParts.ScreenBreadth - 1.4f * padding, hint, title, "", buttonName);
        box.startPosition = new(startPos.X, startPos.Y - padding, donePanelPosZ);
        // The height turns the lower edge into the top: -400 with a height of 150 gives -250.
        box.Place(new(endPos.X, endPos.Y + height, donePanelPosZ), iEffectMode);
        return box;
    }

    static MessageBox Create(string template, bool isPanel)
    {
        var box = Templates.Instantiate("Templates/Common/" + template, objectsTrf)!.Get<MessageBox>()!;
        box.anim = box.Object.Get<ItemAnim>()!;
        box.isPanelView = isPanel;
        // Removals keep the list's order, so the last box has the highest id. Counting starts at 1
        // again once the list is empty.
        box.intanceId = instances.Count == 0 ? 1 : instances[^1].intanceId + 1;
        box.Object.Name = $"{template}_{box.intanceId}";
        instances.Add(box);
        return box;
    }

    /// <summary>Later ones stand nearer.</summary>
    void Place(Vec3 end, int effect)
    {
        // Box 2 lies 3 units in front of box 1 of the same kind. The start gets the same depth, so
        // that the slide stays in one plane.
        endPosition = end.WithZ(end.Z - 3 * intanceId);
        Object.LocalPosition = startPosition = startPosition.WithZ(endPosition.Z);
        if (effect >= 0) ShowInstance(effect);
    }

    /// <returns>The height of the panel.</returns>
    float Build(float width, string hint, string title, string subhint, string buttonName)
    {
        // The price line must be gone before the hint is measured.
        int price = TakePrice(ref hint);
        var room = new Vec2(width - 4 * padding, ScreenHeight / 2);
        // The lower end of what is placed so far; each part that is present moves it down by its
        // height and gap.
        float y = -2 * padding;
        if (title != "")
            y -= DialogParts.AddText(Object, "Title", title, room.WithY(0.15f * ScreenHeight), 40, TextAlignment.UpperCenter, y)
                .Height() + 1.5f * padding;

        var text = DialogParts.AddProse(Object, "Hint", hint, room, y);
        // Height is capped by the room, so a very long hint takes half the screen's height at most
        // and is cut there.
        y -= text.Height();
        if (subhint != "")
        {
            var small = DialogParts.AddText(Object, "subhint", $"({subhint})", room.WithY(0.1f * ScreenHeight),
                18, TextAlignment.UpperCenter, y - padding);
            small.color = ColorUtils.quendrixColors[QuendrixColors.TextAlternative];
            y -= small.Height() + padding;
        }
        hasPrice = price > 0;
        if (hasPrice)
        {
            var label = PriceLabel.Init(Object, new(110, 0), price);
            label.Object.LocalPosition = new(0, y - padding - label.Size.Y / 2, -1);
            y -= label.Size.Y + padding;
        }
        if (buttonName != "")
        {
            y -= 2 * padding;
            // A caption of 13 characters gets up to 400, as far as the room allows; one of 12 gets
            // 230.
            button = ButtonS_UI.CreateButtonS(Object, new(0, y - ButtonHeight / 2, -1), ButtonTypes.NoIcon,
                new(buttonName.Length > 12 ? Math.Min(room.X, 400) : 230, ButtonHeight), ButtonColors.Blue, buttonName, fontMaxSize: 34);
            button.Object.Name = ButtonName;
            y -= ButtonHeight;
        }
        y -= 2.5f * padding;
        SetSize(new(width, -y));
        return -y;
    }

    /// <summary>Sets the size, also of the colliders that keep taps from what lies behind the box.</summary>
    void SetSize(Vec2 size)
    {
        Object.Get<Sprite>()!.Size = size;
        // Centred on the panel, and behind its contents at -1, so that the button stays in front.
        // HideInstance switches it off.
        protection = new SceneObject("ClickProtection", Object) { LocalPosition = new(0, -size.Y / 2, 0.2f) };
        protection.Add<BoxCollider2D>().Size = size;
        protection.Add<BoxCollider>().Size = new(size.X, size.Y, 0);
    }

    /// <summary>
    /// Cuts the price off the hint: "Text\n50#d#" gives 50 and leaves "Text". Without the mark the
    /// hint stays as it is and the result is 0.
    /// </summary>
    static int TakePrice(ref string hint)
    {
        int mark = hint.IndexOf(PriceMark, StringComparison.Ordinal);
        if (mark < 0) return 0;
        int line = hint.LastIndexOf('\n', mark);
        // Anything but a number gives 0, and Build then adds no price tag.
        _ = int.TryParse(hint[(line + 1)..mark], CultureInfo.InvariantCulture, out int price);
        hint = line < 0 ? hint[..mark] : hint[..line];
        return price;
    }
}
