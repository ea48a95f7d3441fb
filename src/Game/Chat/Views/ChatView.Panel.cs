/*
 * Manages the single panel below the entry field, which holds either stickers or answer cards.
 * CreateBottomPanel replaces whatever was there with a closed panel, its callers fill it, and
 * ShowBottomPanel opens it and has Arrange move the rest of the window. Stickers are built on the
 * first toggle and only relabelled on later ones, as long as emojiIcons is filled.
 */
namespace Quendrix.Handlers;

/// <summary>The panel at the bottom of the window, with stickers or with answers to choose from.</summary>
public abstract partial class ChatView
{
    const float StickerPanelHeight = 200, StickerCell = 80, LargestPanelShare = 0.5f;

    readonly List<Sprite> emojiIcons = [];
    ScrollingHelper? bottomPanelScroller;
    ButtonS? stickerBtn;

    protected bool IsBottomPanelShown => bottomPanelScroller && bottomPanelScroller.Object.Active;
    /// <summary>
    /// Needs an existing panel, so it is meant for the handlers of items inside one.
    /// </summary>
    protected bool IsTapInPanel => IsTapInside(bottomPanelScroller!);

    /// <summary>Adds the button that opens the stickers. They are built when they are first shown.</summary>
    public void EnableStickerPanel()
    {
        if (stickerBtn) return;
        var face = QenSprite.CreateSpriteFromTexture("StickerIconButton", bottomArea, new(60, 60), "Textures/emojiIcon", isCollider3d: true);
        face.Object.LocalPosition = new(padding + (ButtonSide - ChatSize.X) / 2, 0, -1);
        stickerBtn = face.Object.Add<ButtonS>().Named("StickerIconButton", ToggleStickers);
        // Makes room for the button, the padding before it and half a padding after it.
        PlaceField(left: ButtonSide + 1.5f * padding);
    }

    public void ShowBottomPanel(bool show)
    {
        // Without a change there is no Arrange, which would also send a room's feed to its end.
        if (!bottomPanelScroller || show == IsBottomPanelShown) return;
        bottomPanelScroller.Object.Active = show;
        Arrange();
    }

    /// <summary>Lays cards into a new panel, in centred rows, and opens it.</summary>
    protected void EnableChoosePanel(IEnumerable<Sprite> cards)
    {
        // A card joins the last row until that would be too wide; one wider than the panel gets a
        // row to itself. With a width of 600 and a padding of 20 the limit is 560: three cards of
        // 150 take 490, a fourth would make 660 and starts a new row. At least one card is needed,
        // as Max throws on an empty row.
        List<List<Sprite>> rows = [[]];
        foreach (var card in cards)
        {
            if (rows[^1].Count > 0 && WidthOf([.. rows[^1], card]) > ChatSize.X - 2 * padding) rows.Add([]);
            rows[^1].Add(card);
        }
        float height = rows.Sum(row => HeightOf(row) + padding) + 1.5f * padding, top = -padding;
        // The panel takes at most half the window; higher content scrolls.
        var content = CreateBottomPanel(Math.Min(height, LargestPanelShare * ChatSize.Y), height);
        foreach (var row in rows)
        {
            float left = -WidthOf(row) / 2;
            foreach (var card in row)
            {
                card.Object.SetParent(content, keepWorld: false);
                card.Object.LocalPosition = new(left + card.ShownSize.X / 2, top - HeightOf(row) / 2, -1);
                left += card.ShownSize.X + padding;
            }
            top -= HeightOf(row) + padding;
        }
        ShowBottomPanel(true);

        static float WidthOf(List<Sprite> row) => row.Sum(card => card.ShownSize.X + padding) - padding;
        static float HeightOf(List<Sprite> row) => row.Max(card => card.ShownSize.Y);
    }

    public void ScrollPanelTo(SceneObject card)
    {
        // Puts the card in the middle of the panel, as far as the ends allow. A card at -300 in a
        // view of 200 and a content of 500 gives 300 - 100 = 200.
        float view = bottomPanelScroller!.ViewSize.Y;
        bottomPanelScroller.Position = new(0, Math.Clamp(-card.LocalPosition.Y - view / 2, 0, bottomPanelScroller.ContentSize.Y - view));
    }

    protected virtual void OnStickerSelect(string unicode) { }

    /// <summary>Replaces the panel with a closed one, and returns the parent of its items.</summary>
    SceneObject CreateBottomPanel(float height, float contentHeight)
    {
        bottomPanelScroller?.Object.Destroy();
        // The cells go with the old panel; an empty list makes ToggleStickers build them again.
        emojiIcons.Clear();
        bottomPanelScroller = CreateScroller("BottomPanel", height);
        bottomPanelScroller.ResizeView(new(ChatSize.X, height));
        bottomPanelScroller.UpdateContentSize(new(ChatSize.X, contentHeight));
        // Closed at first, so that ShowBottomPanel sees a change and calls Arrange.
        bottomPanelScroller.Object.Active = false;
        return bottomPanelScroller.contObj!;
    }

    void ToggleStickers()
    {
        if (emojiIcons is []) CreateStickers();
        // Cells keep their places and take on the codes in their current order. This happens only
        // before opening, so stickers don't move under the finger.
        if (!IsBottomPanelShown)
            foreach (var (cell, code) in emojiIcons.Zip(Emojis.InPanelOrder())) cell.SpriteName = cell.Object.Name = code;
        ShowBottomPanel(!IsBottomPanelShown);
    }

    void CreateStickers()
    {
        // Rows are rounded up: a width of 600 and a padding of 20 give 7 columns, and 30 codes
        // then need 36 / 7 = 5 rows. The window must have room for at least one column, or the
        // division fails.
        int columns = (int)((ChatSize.X - padding) / StickerCell), rows = (Emojis.Codes.Length + columns - 1) / columns;
        var content = CreateBottomPanel(StickerPanelHeight, rows * StickerCell + padding);
        foreach (var (i, code) in Emojis.Codes.Index())
        {
            var cell = Emojis.Create(code, content, code, StickerCell - padding);
            // With 7 columns, the sticker at index 8 is second in the second row, at (-160, -120).
            cell.Object.LocalPosition = new((i % columns - (columns - 1) / 2f) * StickerCell, -(i / columns + 0.5f) * StickerCell, -1);
            cell.Object.Add<BoxCollider>().Size = new(StickerCell, StickerCell, 0.1f);
            // The code comes from the button and isn't captured, because a cell can show another
            // code after the panel is reopened.
            cell.Object.Add<ButtonS>().SubscribeOnButtonClick((string chosen) =>
            {
                if (!IsTapInPanel) return;
                OnStickerSelect(chosen);
                Emojis.Remember(chosen);
            });
            emojiIcons.Add(cell);
        }
    }
}
