namespace Quendrix;

public partial class DraggingHandler
{
    /// <summary>How far the finger may go to each side before the panel goes the whole way.</summary>
    public readonly record struct Constraints(float left, float bottom, float right, float top)
    {
        internal bool IsZero => left * left + bottom * bottom + right * right + top * top < 1e-10f;
    }

    Constraints constraints;

    /// <summary>Sets the limits of the drag; signs are ignored.</summary>
    public Constraints AssignConstraints
    {
        set => constraints = new(Math.Abs(value.left), Math.Abs(value.bottom), Math.Abs(value.right), Math.Abs(value.top));
    }
}
