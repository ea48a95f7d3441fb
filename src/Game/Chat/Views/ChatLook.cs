using static Quendrix.QuendrixController;

namespace Quendrix.Handlers;

/// <summary>The colours and small parts that all chat screens share.</summary>
static class ChatLook
{
    public static readonly Color Ink = Color.Parse("4A2F22");
    public static readonly Color Incoming = Color.Parse("544940"), Outgoing = ColorUtils.SunYellow;

    /// <summary>A text that shows tags and braces as they were typed.</summary>
    public static IQenText CreateLiteral(SceneObject parent, string name, float fontSize, Color color, TextAlignment alignment, Vec2 pivot)
    {
        var text = UTextCreate.CreateUiTextGO(parent, name);
        (text.richText, text.ForceNotCreateTextLink) = (false, true);
        text.Init(new(100, 40), fontSize, color, "", alignment, pivot);
        return text;
    }

    /// <summary>Sets a text, wraps it at a width and shrinks its container around it. Returns the container's size.</summary>
    public static Vec2 Wrap(this IQenText label, string text, float widest)
    {
        label.TextContainerSize = new(widest, ScreenHeight);
        label.text = text;
        return label.TextContainerSize = new(Math.Min(label.preferredWidth + 1, widest), label.preferredHeight);
    }

    /// <summary>The yellow dot that tells of new messages.</summary>
    public static SceneObject CreateNewsMark(SceneObject parent, Vec2 place)
    {
        var rim = UiSprites.CreateRounded("mark", parent, "circleR40", new(26, 26), Color.White).Object;
        rim.LocalPosition = new(place.X, place.Y, -2);
        UiSprites.CreateRounded("dot", rim, "circleR40", new(20, 20), Outgoing).Object.LocalPosition = new(0, 0, -0.2f);
        return rim;
    }

    /// <summary>Loads a picture that is freed with the object. The callback gets null for one that can't be had.</summary>
    public static void LoadPicture(SceneObject owner, string path, Action<Picture?> callback) => Storage.GetTexture(path, picture =>
    {
        var texture = Storage.IsTexturePath(path) ? null : picture as Texture;
        if (!owner)
        {
            texture?.Free();
            return;
        }
        owner.Add<LoadedPicture>().texture = texture;
        callback(picture && picture.Size != Vec2.One ? picture : null);
    });

    /// <summary>The size of a lesson's picture, shrunk in its proportions until it fits.</summary>
    public static Vec2 SizeWithin(Picture picture, Vec2 room)
    {
        var size = Models.Tasks.Task.CurrentTask?.lesson.SizeOf(picture) ?? picture.Size;
        return size * Math.Min(1, size.ScaleToFit(room));
    }

    sealed class LoadedPicture : Behaviour
    {
        public Texture? texture;

        protected override void OnDestroy() => texture?.Free();
    }
}
