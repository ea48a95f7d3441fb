using Quendrix.TaskScripts.Common;

namespace Quendrix;

/// <summary>
/// The figures of "assets/figures", for panels and screens. The last part of a path names the figure: "dog" is
/// "dog/dog.json", and "Girl_glad" is "girl/Girl_glad.json" unless it has a folder of its own.
/// </summary>
public partial class SkelTask
{
    /// <summary>Creates a figure that plays its first animation over and over. Null when there is no such figure.</summary>
    /// <param name="textField">Written into its box "text_field".</param>
    /// <param name="canvasBounds">Gets the size of its box "canvas" on the screen.</param>
    public static SceneObject? CreateSkeletonObjFromLocal(string path, SceneObject parentObj, float scale, float posY = 0,
        string? textField = null, Action<Box>? canvasBounds = null) =>
        CreateBuiltIn(path, parentObj, scale > 0 ? scale : 1, Vec2.Zero, posY, textField, canvasBounds);

    /// <summary>Creates a figure with its box "canvas" fitted into a size.</summary>
    public static SceneObject? CreateSkeletonObjFromLocal(string path, SceneObject parentObj, Vec2 size, float posY = 0,
        string? textField = null, Action<Box>? canvasBounds = null) =>
        CreateBuiltIn(path, parentObj, 1, size, posY, textField, canvasBounds);

    /// <summary>The first use of a figure takes a tenth of a second. This does the work beforehand, beside the frames.</summary>
    public static Wait Preload(params string[] paths) => Aside.Do(() => Array.ForEach(paths, path => LoadBuiltIn(path)));

    /// <summary>Loads a figure for a <see cref="SkelLoader.cSkeleton"/>; null when there is no such figure.</summary>
    public static SkeletonAsset? LoadBuiltIn(string path)
    {
        string name = path[(path.LastIndexOf('/') + 1)..];
        string? folder = new[] { name, name.Split('_')[0] }.FirstOrDefault(each => Assets.Exists($"figures/{each}/{name}", AssetKind.Text));
        return folder == null ? null : SkeletonAsset.Load($"figures/{folder}", name);
    }

    static SceneObject? CreateBuiltIn(string path, SceneObject parent, float scale, Vec2 size,
        float posY, string? text, Action<Box>? canvasBounds)
    {
        if (LoadBuiltIn(path) is not { } asset)
        {
            Dbg.LogWarning($"The skeleton file \"{path}\" is missing");
            return null;
        }
        var skeleton = new SkelLoader.cSkeleton { asset = asset, name = asset.Name, scale = scale, anims_name = ["animation"] };
        SceneObject? figure = null;
        parent.GetOrAdd<SkelLoader>().LoadAnimatedSkeletons([skeleton], (figures, _) =>
        {
            figure = figures[0]!;
            figure.LocalPosition = new(0, posY, -1);
            figure.Get<SkelAnimControl>()!.PlayFirst();
            if (!string.IsNullOrEmpty(text) && figure.Find("text_field") is { } field) WriteCaption(field, text);
            FitCanvas(figure, skeleton.canvasSize, size, canvasBounds);
        });
        return figure;
    }

    static void WriteCaption(SceneObject field, string text)
    {
        if (FigureBoxes.AddText(field, "EncourageText", Color.White) is not { } caption) return;
        // The letters keep their size, however large the figure is.
        float scale = Math.Max(Math.Abs(field.Parent!.LocalScale.X), 0.01f);
        caption.FontSize(30 / scale, 8 / scale);
        caption.text = text;
    }

    static void FitCanvas(SceneObject figure, Vec2 canvas, Vec2 size, Action<Box>? canvasBounds)
    {
        if (figure.Find(FigureBoxes.Canvas) is not { } box)
        {
            canvasBounds?.Invoke(default);
            return;
        }
        if (box.Get<PolygonCollider2D>() is not { } collider) return;
        if (size != Vec2.Zero)
        {
            float scale = canvas.X == 0 || canvas.Y == 0 ? 0.1f : canvas.ScaleToFit(size);
            figure.LocalScale = new(scale, scale, 1);
        }
        canvasBounds?.Invoke(new(new(collider.Bounds.Center.X, 0, -1), collider.Bounds.Size));
    }
}
