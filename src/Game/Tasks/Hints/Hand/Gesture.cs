using System.Globalization;

namespace Quendrix;

/// <summary>
/// The steps of a gesture, from a short script or along a path. A script goes to up to three places and does something
/// there: "move1(1.0);down(0.5);move2(1.0);up(0.5)". The number is the time in seconds.
/// </summary>
/// <remarks>
/// move1 to move3, click, down, up, pause, string(what is typed), call(what the screen is told). Some steps are for one of
/// two players only: "upreal", "clreal", "doreal", "careal" for the automatic test, which really solves the task; "upfake",
/// "clfake", "cafake" for the child, to whom the hand shows the way without doing it for him.
/// </remarks>
static class Gesture
{
    public const float StepSeconds = 0.5f;

    /// <param name="isTest">The automatic test plays it.</param>
    /// <param name="isQuick">In half the time.</param>
    /// <param name="isHeard">The script's calls have a listener.</param>
    public static List<SimPoint> Read(string script, ReadOnlySpan<Vec3> places, bool isTest = false, bool isQuick = false, bool isHeard = true)
    {
        var points = new List<SimPoint>();
        foreach (string step in script.Replace(" ", "").Split(';', StringSplitOptions.RemoveEmptyEntries))
            points.Add(ReadStep(step, places, isTest, isQuick ? 0.5f : 1, isHeard));
        return points;
    }

    static SimPoint ReadStep(string step, ReadOnlySpan<Vec3> places, bool isTest, float pace, bool isHeard)
    {
        int open = step.IndexOf('('), close = step.IndexOf(')', open + 1);
        string argument = open < 0 ? "" : step[(open + 1)..(close < 0 ? step.Length : close)];
        string code = step.Length < 3 ? step : step[..3];
        bool isForOther = code.EndsWith(isTest ? 'f' : 'r');
        float delay = argument == "" ? StepSeconds * pace : Seconds(argument);
        return code switch
        {
            "mov" or "mor" or "mof" => isForOther ? new() : new(Place(open < 0 ? step : step[..open], places), Seconds(argument) * pace),
            "cli" or "clr" or "clf" =>
                isForOther ? new(Action: PointAction.ClickCircle, Delay: StepSeconds * pace) : new(Action: PointAction.Click, Delay: delay),
            "dow" or "dor" or "dof" => isForOther ? new(Action: PointAction.ClickDownCircle) : new(Action: PointAction.ClickDown, Delay: delay),
            "up(" or "upr" or "upf" => isForOther ? new(Action: PointAction.ClickUpCircle) : new(Action: PointAction.ClickUp, Delay: delay),
            "cal" or "car" or "caf" => isForOther || !isHeard ? new() : new(Action: PointAction.Callback, Text: argument),
            "str" => argument == "" ? new() : new(Action: PointAction.InputString, Text: argument),
            "pau" => new(Delay: delay),
            _ => new(),
        };
    }

    /// <summary>
    /// Drags something along a path. The automatic test lets it go at the end; for the child the hand carries it back, so
    /// that the task stays to be solved.
    /// </summary>
    public static List<SimPoint> Along(IReadOnlyList<Vec3> path, float moveSeconds, bool isTest = false)
    {
        var points = path.Select((place, i) => new SimPoint(place, moveSeconds, i == 0 ? PointAction.ClickDown : PointAction.None)).ToList();
        if (isTest) points.Add(new(Action: PointAction.ClickUp));
        else if (path.Count < 2) points.Add(new(Action: PointAction.ClickUp, Delay: moveSeconds / 2));
        else
            for (int i = path.Count - 2; i >= 0; i--)
                points.Add(new(path[i], moveSeconds, i == 0 ? PointAction.ClickUp : PointAction.None));
        return points;
    }

    /// <summary>The point with which the hand has shown something: there it lets go, types or turns back, or else does the last thing.</summary>
    public static int FirstShown(List<SimPoint> points)
    {
        bool IsWayBack(int i) =>
            i < points.Count && points[i].Position != Vec3.Zero && points.FindIndex(point => point.Position == points[i].Position) < i;
        int end = Enumerable.Range(0, points.Count).FirstOrDefault(i => IsWayBack(i + 1)
            || points[i].Action is PointAction.ClickUp or PointAction.ClickUpCircle or PointAction.InputString, -1);
        if (end < 0) end = points.FindLastIndex(point => point.Action is not (PointAction.None or PointAction.Hide));
        return end < 0 ? end : points.FindLastIndex(end, point => point.Position != Vec3.Zero || point.Text != "");
    }

    /// <summary>The last letter of "move2".</summary>
    static Vec3 Place(string word, ReadOnlySpan<Vec3> places) =>
        word[^1] - '1' is >= 0 and var i && i < places.Length ? places[i] : Vec3.Zero;

    static float Seconds(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float seconds) ? seconds : 0;
}
