using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>Puts the pictures and the texts of a story on its canvas.</summary>
static class StoryPictures
{
    const float LargestText = 45, SmallestText = 5;

    public static SceneObject Create(TaskAnimatedStory story, int index, Texture? texture, SceneObject canvas)
    {
        var image = story.storyImages[index];
        var middle = (Vec2)image.position + image.size / 2 - story.bg_size / 2;
        var picture = new SceneObject($"img_{index}", canvas) { LocalPosition = new(middle.X, -middle.Y, -image.position.Z / 2) };
        if (texture != null)
        {
            TaskUtils.CreateSpriteQuad(texture, image.size, picture);
            EarlyUploads.AddHalf(texture);
        }

        var collider = picture.Add<BoxCollider2D>();
        collider.Size = image.size;
        bool isPlainText = image.textContent != "" && !image.textInput && (image.data == "" || image.data.Contains('*'));
        // A text, a figure or the place of a keyboard that takes no taps must not keep them from what lies behind it.
        collider.Enabled = image.isClickable || !isPlainText && image.storySkel == null && !image.data.Contains("keyb_");
        if (isPlainText && image.isVisible)
        {
            var label = UTextCreate.CreateUiTextGO(picture, "TextField");
            label.Init(image.size, SmallestText, LargestText, ColorUtils.HexToColor(image.textColorHex),
                image.textContent, pivot: new(0.5f, 0.5f));
            label.gameObj.LocalPosition = new(0, 0, -1);
        }
        if (image.objVisibilites.Length > 0 || IsTappable(image)) picture.Add<Visibility>().storyItemIdx = index;
        return picture;
    }

    /// <summary>The picture itself takes the tap, not a box of a figure.</summary>
    public static bool IsTappable(storyImage image) => image is { isClickable: true, bboxSkelId: -1 };
}
