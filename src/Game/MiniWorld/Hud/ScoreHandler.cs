/*
 * Keeps the running count in points, adds the same changes to the stored resultScores, and writes
 * the count to the panel's number.
 */
namespace Quendrix.Brivo2d;

/// <summary>The number of toys that were collected.</summary>
public class ScoreHandler : CounterPanel
{
    public static int points;

    static IQenText? textMesh;

    protected override void OnCreate() => textMesh = CreateNumber();

    public static void Init(int point)
    {
        if (point >= 0 && Exists(textMesh)) textMesh.text = $"{points = point}";
    }

    public static void AddPoints(int count)
    {
        if (count < 0) PlayOuch();
        points += count;
        resultScores += count;
        // Both totals have changed by now; without a number on the screen only the display is left
        // out.
        if (points < 0 || !Exists(textMesh)) return;
        textMesh.text = $"{points}";
        if (playerChSet) FlyShow(playerChSet.Object.Parent, "+1", playerChSet.Object.Position);
    }
}
