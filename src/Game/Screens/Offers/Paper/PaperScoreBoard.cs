/*
 * Builds a panel with a heading and two lines, each with an icon and a number that starts at 0.
 * Create sets both number fields, so a board has to come from there. CountUp then runs the two
 * numbers up side by side to the child's totals.
 */
using System.Globalization;

namespace Quendrix;

/// <summary>A dark board on which all the stars and diamonds of the child are counted up.</summary>
public sealed class PaperScoreBoard : QuendrixController
{
    const float CountSeconds = 2, ColumnX = 70;

    IQenText stars = null!, diamonds = null!;

    /// <param name="top">The middle of its upper edge.</param>
    public static PaperScoreBoard Create(SceneObject parent, Vec3 top, string heading)
    {
        var size = new Vec2(0.313f, 0.167f) * ScreenHeight;
        var panel = TaskUtils.CreatePanel(parent, top - new Vec3(0, size.Y / 2), size, panelColor: QuendrixColors.BlackTransp).Object;
        var board = panel.Add<PaperScoreBoard>();
        // The heading sits at +row and the lines at 0 and -row, so three rows of 0.3 take up 0.9
        // of the board's height.
        float row = 0.3f * size.Y;
        UTextCreate.CreateFitted(panel, "scoreBoardLineHeader", heading, new(0.85f * size.X, row), new(0, row, -1), 40, Color.White);
        board.stars = board.AddLine(0, "starSprite", "icon-star-gold", row);
        board.diamonds = board.AddLine(1, "diamondSprite", "score-diamond", row);
        return board;
    }

    IQenText AddLine(int number, string name, string sprite, float row)
    {
        TaskUtils.CreateSpriteFromCollection(name, Object, new(0.9f * row, 0.9f * row), "Icon1Collection", sprite)
            .Object.LocalPosition = new(-ColumnX, -number * row, -1);
        var line = UTextCreate.CreateFitted(Object, $"scoreBoardLine{number}", "0", new(180, row), new(ColumnX - 10, -number * row, -1), 40,
            Color.White);
        line.alignment = TextAlignment.MiddleLeft;
        return line;
    }

    public void CountUp()
    {
        StartSequence(ScoreCount(stars, Scores.TotalScores));
        StartSequence(ScoreCount(diamonds, Scores.TotalAdditionalScores));
    }

    static IEnumerator<Wait> ScoreCount(IQenText line, int maxScore)
    {
        // The time is tested before the frame's share is added, so the last pass goes beyond 2
        // seconds, where the factor is capped at 1 and the full total is written. With 7 stars the
        // line shows 4 after one second, as 3.5 is rounded up.
        for (float time = 0; time <= CountSeconds; )
        {
            time += Clock.Delta;
            line.text = MathF.Ceiling(maxScore * Math.Min(1, time / CountSeconds)).ToString(CultureInfo.InvariantCulture);
            yield return Wait.Frame;
        }
    }
}
