/*
 * Counts health in points, alongside the stored resultHealthPoints, and shows it as a number and a
 * clipped heart. AddPoints changes both; a total below 0 stores the player's position and calls
 * FollowCamera.SetPlayerPos, which comes back to Init when its flight ends.
 */
namespace Quendrix.Brivo2d;

/// <summary>The player's health, as a number and as a heart that empties. Below 0 the player goes back to a checkpoint.</summary>
public class HealthHandler : CounterPanel
{
    public static int points = FullHealth;

    static Sprite? heartUpSpr;
    static IQenText? textMesh;

    protected override void OnCreate() => (textMesh, heartUpSpr) = (CreateNumber(), Object.Get<Sprite>());

    public static void Init(int point)
    {
        if (point >= 0 && Exists(textMesh)) textMesh.text = $"{points = point}";
        FillHeart(1);
    }

    public static void AddPoints(int count)
    {
        if (count < 0) PlayOuch();
        // Only gains are divided, and cut to whole points: 5 at a coefficient of 2 gives 2, while
        // -5 stays -5.
        int change = count > 0 ? (int)(count / dificultyCoef) : count;
        points += change;
        resultHealthPoints += change;
        if (points >= 0)
        {
            if (Exists(textMesh)) textMesh.text = $"{points}";
            FillHeart(Math.Min(1, points / (float)FullHealth));
            return;
        }
        StorePlayerPosition();
        // The stored value is full again at once; points waits for Init.
        resultHealthPoints = FullHealth;
        if (followCamera) followCamera.SetPlayerPos(FullHealth, ScoreHandler.points, false);
    }

    static void FillHeart(float share)
    {
        if (heartUpSpr) heartUpSpr.Clip = new(0, 0, share, 1);
    }
}
