namespace Quendrix.TaskScripts;

/// <summary>A wheel of six numbers on which the child tells how many answers a verse has. It never starts on the right one.</summary>
sealed class CountingWheel
{
    const int Numbers = 6;
    const float Depth = -100;

    readonly WheelAiming wheel;
    readonly int rightIndex;
    int restingIndex;

    public CountingWheel(SceneObject parent, float y, int answers, bool isSolved)
    {
        int first = Chance.Range(Math.Max(0, answers - Numbers + 1), answers + 1);
        rightIndex = answers - first;
        wheel = WheelAiming.CreateNewInstance("WheelMesh", parent, new(120, 55, 120), new(0, 0, -90), isArrows: true,
            wheelMat: Assets.Picture("Materials/LineMeter2"));
        wheel.Object.LocalPosition = new(0, y, Depth);
        wheel.CreatePointsW(Numbers, [.. Enumerable.Range(first, Numbers).Select(number => $"{number}")], ColorUtils.Ink, 48);
        restingIndex = isSolved ? rightIndex : (rightIndex + Chance.Range(1, Numbers)) % Numbers;
        wheel.SetToItemIdx(restingIndex);
    }

    public Vec3 Position => wheel.Object.Position;

    public bool IsRight => restingIndex == rightIndex;

    public bool TakesInput { set => wheel.isEnabledInput = value; }

    /// <summary>True once, when the wheel has come to rest on another number.</summary>
    public bool HasNewNumber()
    {
        if (wheel.isAnimating || wheel.IsWheelDrag || wheel.SelectedItemIndex == restingIndex) return false;
        restingIndex = wheel.SelectedItemIndex;
        return true;
    }

    public void TurnToRightNumber() => wheel.AnimToItemIdx(rightIndex);
}
