using static Quendrix.ColorUtils;
using static Quendrix.TaskScripts.Common.DrawPanelTemplate;

namespace Quendrix.TaskScripts.Common;

public sealed partial class DrawPanel
{
    const string Pencil = "tool_pencil", Brush = "tool_brush", Bucket = "tool_bucket", Pick = "tool_pick", Marker = "tool_marker";
    const string Zoom = "tool_zoom", Undo = "tool_undo", MenuUsedKey = "DrawMenuUsedTimes";
    const int MenuKnownAfter = 3;
    const float HintSeconds = 8, FoldSeconds = 0.3f;

    static readonly Color behindBrightPaint = Color.Parse("EEEEEE");

    Sprite menu = null!;
    ButtonS menuBtn = null!;
    List<ButtonS> toolButtons = [];
    string toolName = "", lastSelectedToolName = "";
    bool isPicking, showsZoomOut;
    int menuUsed;
    float menuUseTimer;

    public bool MenuShown { get; private set; }

    /// <summary>Setting it folds the menu out or away.</summary>
    public bool ShowMenu
    {
        get => MenuShown;
        set
        {
            MenuShown = value;
            if (value) menu.Object.Active = true;
            menu.Object.MoveLocallyTo(Axis.Y, value ? 0 : FoldedY, FoldSeconds).Ease(Ease.OutSine).Then(() =>
            {
                menu.Object.Active = MenuShown;
                ShowTools();
            });
        }
    }

    /// <summary>Which way the zoom tool points. The host sets it when the picture is zoomed by other means.</summary>
    public bool ShowsZoomOut
    {
        get => showsZoomOut;
        set
        {
            if (showsZoomOut == value) return;
            showsZoomOut = value;
            ShowTools();
        }
    }

    float FoldedY => Height / 2 - menu.Size.Y;

    void InitTools(PanelMode mode)
    {
        bool marksWords = mode >= PanelMode.markWords;
        menu = Object.Find("Menu")!.Get<Sprite>()!;
        menuBtn = Object.Find("Mask/MenuButton")!.Get<ButtonS>()!;
        toolButtons = menu.Object.GetAllBelow<ButtonS>();
        menuBtn.Enabled = !marksWords;
        menuUsed = marksWords ? MenuKnownAfter : Installation.Preferences.GetInt(MenuUsedKey);
        if (mode is PanelMode.drawingOnly or PanelMode.markWords or PanelMode.markWordsStrikeOut)
            menu.Object.Find(Bucket)!.Get<ButtonS>()!.Enabled = false;
        if (!marksWords && (Features.HasFlag("disableColoringUndo") || !Features.HasFlag("enableColoringUndo")))
        {
            menu.Object.Find(Undo)!.Active = menu.Object.Find("separator")!.Active = false;
            menu.Size -= new Vec2(0, ToolStep);
        }
        var collider = menu.Object.Get<BoxCollider>()!;
        (collider.Size, collider.Center) = (menu.Size, menu.Size / 2);
        menu.Object.LocalPosition = menu.Object.LocalPosition.WithY(FoldedY);
        menu.Object.Active = false;
        SelectTool(lastSelectedToolName = mode switch
        {
            PanelMode.pencilFirst or PanelMode.markWordsStrikeOut => Pencil,
            PanelMode.bucketFirst => Bucket,
            PanelMode.markWords => Marker,
            _ => Brush,
        });
    }

    public void SelectTool(string name)
    {
        if (MenuShown && (name == toolName || Features.HasFlag("hideDrawMenuByTap"))) ShowMenu = false;
        if (name == Zoom)
        {
            ShowsZoomOut = !ShowsZoomOut;
            return;
        }
        toolName = name;
        (eDrawMode, BrushSize) = name switch
        {
            Pencil => (DrawMode.Paint, 8),
            Brush => (DrawMode.Paint, 32),
            Bucket => (DrawMode.Fill, BrushSize),
            _ => (DrawMode.None, BrushSize),
        };
        ShowTools();
    }

    /// <summary>Shows the current tool in the current paint, in the menu and on the button that opens it.</summary>
    void ShowTools()
    {
        foreach (var button in toolButtons)
        {
            string name = button.Object.Name;
            bool isCurrent = name == toolName;
            var icon = IconOf(button);
            if (name == Zoom) name += showsZoomOut ? "Out" : "In";
            var resting = quendrixColors[button.Enabled ? QuendrixColors.DrawMenuDefault : QuendrixColors.DrawMenuDisabled];
            icon.Show(name, isCurrent && name != Pick ? selectedColor : resting, isCurrent && isMagicColor);
            if (!button.Enabled) icon.Dim();
            button.Object.Get<Sprite>()!.Color = !isCurrent ? Color.White.WithAlpha(0)
                : IsBrightColor(selectedColor) ? behindBrightPaint : Color.White;
        }
        IconOf(menuBtn).Show(MenuShown ? "dots" : toolName, selectedColor, isMagicColor);
    }

    static ToolIcon IconOf(ButtonS button) => button.Object.Find("icon")!.Get<ToolIcon>()!;

    void HintAtMenu()
    {
        if (menuUsed >= MenuKnownAfter || (menuUseTimer += Clock.Delta) <= HintSeconds) return;
        menuUseTimer = 0;
        menuBtn.DoPingPong(1, 32, doIcon: true);
    }

    void TakeToolTaps()
    {
        if (menuBtn.IsUpCheckOnce)
        {
            menuBtn.StopPingPong();
            ShowMenu = !MenuShown;
            Installation.Preferences.SetInt(MenuUsedKey, ++menuUsed);
            menuUseTimer = 0;
        }
        foreach (var button in toolButtons)
            if (button.IsUpCheckOnce) UseTool(button.Object.Name);
    }

    void UseTool(string name)
    {
        if (name == Undo)
        {
            undoPressed = true;
            return;
        }
        if (name == Pick && isMagicColor) SelectPaint(0);
        SelectTool(name);
        if (name == Pick) StartPicking();
        else if (name == Zoom) zoomPressed = true;
        else lastSelectedToolName = name;
    }

    void StartPicking()
    {
        strip.InsertNewPaint();
        selectedColor = strip.Selected!.Color;
        isPicking = true;
        strip.RewindToSelected();
    }

    void EndPicking()
    {
        isPicking = false;
        strip.ShrinkSelected();
        SelectTool(lastSelectedToolName);
    }
}
