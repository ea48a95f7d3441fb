using Quendrix.TaskScripts.Common;

namespace Quendrix.TaskScripts;

/// <summary>
/// The figure of a slideshow, one copy over each picture. It plays its slide's animation; after that the parts named
/// "*_" and this animation can be touched.
/// </summary>
public sealed class SlideFigures
{
    const float Depth = -6;

    readonly Slide[] slides;
    readonly SkelAnimControl[] copies;
    readonly bool showsMarkers;

    public SlideFigures(SceneObject figure, SkelLoader.cSkeleton skeleton, Slide[] slides, SlideCard[] cards, bool showsMarkers)
    {
        (this.slides, this.showsMarkers) = (slides, showsMarkers);
        foreach (var (i, part) in figure.Children.Index())
            if (part.Name.StartsWith(FigureBoxes.TouchPrefix, StringComparison.Ordinal)) part.Add<Visibility>().storyItemIdx = i;
        copies = [.. cards.Select((_, i) => (i == 0 ? figure : figure.Clone()).Get<SkelAnimControl>()!)];
        foreach (var (i, copy) in copies.Index())
        {
            Place(copy.Object, skeleton, cards[i]);
            copy.Init();
            copy.audios = copies[0].audios;
            copy.OnCompleteAnim = name =>
            {
                if (!name.Contains('_')) OfferParts(copy, name);
            };
            Rewind(i);
        }
    }

    /// <summary>Shows the first pose of the slide's animation.</summary>
    public void Rewind(int slide)
    {
        OfferParts(copies[slide], null);
        copies[slide].StopAllAnim();
        copies[slide].SetAnimToStart(0, slides[slide].skelAnimName);
    }

    public void Play(int slide)
    {
        if (slides[slide].skelAnimName == "") return;
        copies[slide].StopAllAnim();
        copies[slide].PlayAnim(0, slides[slide].skelAnimName);
    }

    /// <returns>The seconds that the part's animation takes.</returns>
    public float PlayPart(int slide, int itemIdx, string boxName)
    {
        string name = boxName.Replace(FigureBoxes.TouchPrefix, "");
        copies[slide].skeletonAnimation.Tracks.Clear(0);
        return copies[slide].PlayAnim(name.Contains('_') ? itemIdx : 0, name);
    }

    public void SetPause(bool value) => Array.ForEach(copies, copy => copy.SetPause(value));
    public void StopAllSkelAudio() => Array.ForEach(copies, copy => copy.StopAllSkelAudio());

    static void Place(SceneObject figure, SkelLoader.cSkeleton skeleton, SlideCard card)
    {
        Vec2 canvas = skeleton.canvasSize, box = card.PictureBox.Size;
        float scale = canvas.X > 0 && canvas.Y > 0 ? canvas.ScaleToFit(box) : 1;
        figure.SetParent(card.Object, keepWorld: false);
        figure.LocalScale = new(scale, scale, 1);
        figure.LocalPosition = ((Vec3)(card.PictureBox.Center - skeleton.canvasCentre * scale)).WithZ(Depth);
        figure.Find(FigureBoxes.Canvas)?.Get<Collider2D>()?.Enabled = false;
        foreach (var marker in figure.GetAllBelow<CrystalScrt>()) marker.Object.LocalScale = new(1 / scale, 1 / scale, 1);
    }

    /// <param name="animation">Null takes all parts back.</param>
    void OfferParts(SkelAnimControl copy, string? animation)
    {
        foreach (var marker in copy.Object.GetAllBelow<CrystalScrt>())
        {
            var part = marker.Object.Parent!;
            bool isOffered = animation != null && part.Name.Contains(FigureBoxes.TouchPrefix + animation);
            part.Get<PolygonCollider2D>()?.Enabled = isOffered;
            marker.SetVisible(isOffered && showsMarkers);
        }
    }
}
