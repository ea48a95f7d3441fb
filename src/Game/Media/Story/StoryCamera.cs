using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>Moves and scales a story's canvas so that the screen shows a rectangle of it. Where it stands depends on the time alone.</summary>
public sealed class StoryCamera(SceneObject canvas, Vec2 canvasSize, storyFrame[] frames)
{
    const float CanvasZ = -5, FadeZ = -29;

    /// <summary>The scale and the place of the canvas.</summary>
    public readonly record struct View(float Scale, Vec2 Place)
    {
        public Vec2 ToScreen(Vec2 onCanvas) => onCanvas * Scale + Place;
    }

    SceneObject? fade;
    Texture? shot;

    /// <summary>
    /// A frame's rectangle fits the screen. It is centred, unless that would show a band beside the canvas.
    /// A canvas that can't fill the screen is centred itself, between two equal bands.
    /// </summary>
    public View ViewOf(int frame, bool isStart)
    {
        var (size, corner) = isStart ? (frames[frame].start_size, frames[frame].start_position)
            : (frames[frame].end_size, frames[frame].end_position);
        float scale = Math.Abs(Math.Min(ScreenHeight / size.Y, ScreenWidth / size.X));
        if (!float.IsFinite(scale)) scale = 1;
        var middle = corner + size / 2;
        return new(scale, new(Within(canvasSize.X / 2 - middle.X, size.X, canvasSize.X, ScreenWidth),
            Within(middle.Y - canvasSize.Y / 2, size.Y, canvasSize.Y, ScreenHeight)));

        float Within(float offset, float seen, float whole, float screen)
        {
            float room = Math.Max(0, (whole * scale - screen) / 2);
            bool isOnCanvas = Math.Abs(offset) + seen / 2 <= whole / 2 + 1;
            return isOnCanvas ? Math.Clamp(offset * scale, -room, room) : offset * scale;
        }
    }

    /// <param name="mayGlide">Before the frame's start the camera is on its way from the frame before.</param>
    public void Show(StoryTimeline timeline, int frame, float time, bool mayGlide)
    {
        float start = timeline.StartOf(frame);
        if (time < start && frame > 0 && mayGlide && !timeline.IsCut(frame))
            Show(ViewOf(frame - 1, false), ViewOf(frame, true), frames[frame - 1].end_timestamp, start, time);
        else Show(ViewOf(frame, true), ViewOf(frame, false), start, frames[frame].end_timestamp, time);
    }

    void Show(View from, View to, float start, float end, float time)
    {
        float share = end > start ? Easing.At(Ease.InOutSine, Math.Clamp((time - start) / (end - start), 0, 1)) : 1;
        Show(new(float.Lerp(from.Scale, to.Scale, share), from.Place + (to.Place - from.Place) * share));
    }

    public void Show(View view)
    {
        canvas.LocalScale = new(view.Scale, view.Scale, 1);
        canvas.LocalPosition = new(view.Place.X, view.Place.Y, CanvasZ);
    }

    /// <summary>Lays a picture of the canvas as it is now over it, which fades away. On a slow graphics card the next view comes at once.</summary>
    public void CrossFade(float seconds)
    {
        if (fade || Settings.isSlowGPU4ReadPixels) return;
        float z = canvas.Parent!.Position.Z + FadeZ;
        shot = Capture.StillBehind(z);
        fade = new SceneObject("ScreenShot", canvas.Parent) { Position = new(0, 0, z) };
        TaskUtils.CreateSpriteQuad(shot, new(ScreenWidth, ScreenHeightUnSafe), fade).FadeTo(0, seconds).Then(EndFade);
    }

    public void EndFade()
    {
        if (fade) fade.Destroy();
        shot?.Free();
    }
}
