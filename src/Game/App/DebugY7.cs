namespace Quendrix;

/// <summary>How pictures of an age variant are scaled and coloured, for developers to try out.</summary>
public class DebugY7 : Behaviour
{
    public int SizeFactor = 4;
    public bool isBilinear = true;
    public int BlurMode;
    public bool MoreBlur;
    public bool RedCorrect = true;
    public bool ColorCorrect;
    public Color MultiColor;
}
