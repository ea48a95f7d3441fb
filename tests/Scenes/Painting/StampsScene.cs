using Quendrix.Painting;
using static Quendrix.ColorUtils;

namespace Quendrix.Scenes;

/// <summary>Above: the stamps, and the kinds of thick lines side by side. Below: the strokes of the painter's self-test.</summary>
public sealed class StampsScene : UiScene
{
    const int Side = 440;

    protected override void Show(SceneObject root)
    {
        var painter = Sheet(root, 230).Painter;
        var star = Texture.Of(Assets.Picture("Collections/Icon1Collection/icon-star-gold")!, keepPixels: true);
        var stripes = Texture.Solid(Color.Parse("FFD23F"), 24, 24);
        for (int i = 0; i < 24 * 12; i++) stripes.SetPixel((i / 24 + i % 24) % 24, i % 24, Color.Parse("3BABA9"));
        (painter.customBrushes, painter.customPatterns) = ([star], [stripes]);
        painter.ReadCurrentCustomBrush();
        painter.ReadCurrentCustomPattern();
        (painter.drawMode, painter.startBrushSize) = (DrawMode.Pattern, 36);
        painter.DrawTest(0.08f, 0.9f, 0.92f, 0.85f);
        (painter.drawMode, painter.startBrushSize) = (DrawMode.CustomBrush, 150);
        painter.DrawTest(0, 0.64f, 1, 0.6f);

        (painter.drawMode, painter.startBrushSize) = (DrawMode.Paint, 10);
        painter.DrawTest(0.05f, 0.05f, 0.25f, 0.4f);
        painter.DrawLineWidth(120, 22, 208, 176, 20);
        painter.DrawThickLineO(220, 22, 308, 176, 20);
        painter.DrawThickLineSimple(320, 22, 408, 176, 20);

        var test = Sheet(root, -230);
        (test.Painter.drawMode, test.Painter.startBrushSize) = (DrawMode.Paint, 8);
        test.StartSequence(test.Painter.TestDrawBetween2point());
    }

    static PaintedSheet Sheet(SceneObject root, float y)
    {
        var bytes = Texture.Solid(Color.White, Side, Side).TakePixels();
        var sheet = CanvasView.Create("sheet", root, new(Side, Side, bytes)).Object.Add<PaintedSheet>();
        sheet.Object.LocalPosition = new(0, y, 0);
        var map = ColorMap.Build(Color32.Pixels(bytes), []);
        sheet.Painter.InitializePixels(new(Side, Side, bytes, map.Regions, map.Colors, []));
        return sheet;
    }

    sealed class PaintedSheet : Behaviour
    {
        public mobilePainter Painter { get; } = new();

        protected override void OnFrame() => Object.Get<CanvasView>()!.Refresh(Painter.TakeChanged());
    }
}
