namespace Quendrix;

public partial class HandHelper
{
    const float FirstRest = 0.3f, LetterSeconds = 0.2f;

    TouchBehaviourS[] pressed = [];

    /// <summary>The automatic test can be in a hurry.</summary>
    static float LessIfTest(float x) => Settings.isAutoTest && Settings.AccelerateTest ? Math.Max(0.2f * x, 0.07f) : x;

    void Play(List<SimPoint> points, Action<string>? callback)
    {
        gesture?.Stop();
        LetGo();
        gesture = StartSequence(PlayCo(points, callback));
    }

    void Begin()
    {
        isStopped = false;
        InputS.IsSimulationMode = true;
        InputS.SetMouseButton(0, false);
        InputS.SetMouseButtonDown(0, false);
        InputS.SetMouseButtonUp(0, false);
    }

    // A real touch stops the hand: its next frame doesn't come. What a child did in this one is seen before
    // each step that could press something.
    IEnumerator<Wait> PlayCo(List<SimPoint> points, Action<string>? callback)
    {
        int shown = Gesture.FirstShown(points);
        Begin();
        yield return Wait.Seconds(LessIfTest(FirstRest));
        yield return Wait.Frame;
        foreach (var (i, point) in points.Index())
        {
            if (point.Position != Vec3.Zero) yield return Wait.For(GoTo(point.Position, LessIfTest(point.MoveSeconds), isShown: i == shown));
            yield return Wait.Frame;
            if (!InputS.IsSimulationMode) yield break;
            if (i == shown) TellOfHint();
            yield return Wait.For(Do(point, callback));
            if (i > shown) isOwed = false;
            if (point.Delay > 0) yield return Wait.Seconds(LessIfTest(point.Delay));
            yield return Wait.Frame;
            yield return Wait.Frame;
            if (!InputS.IsSimulationMode) yield break;
        }
        // A listener may start the next gesture.
        gesture = null;
        onAnimFinish?.Invoke();
    }

    IEnumerator<Wait> GoTo(Vec3 place, float seconds, bool isShown)
    {
        var target = HandAt(place);
        bool isThere = Vec2.Distance(Object.Position, target) < 0.0001f;
        var way = Object.MoveTo(((Vec3)target).WithZ(handPosZ), seconds * (Settings.AccelerateTest ? 0.33f : 0.8f));
        if (isShown) way.Then(TellOfHint);
        double end = Clock.Time + (isThere ? 0 : 2 * seconds);
        do
        {
            yield return Wait.Frame;
            PointThere();
        }
        while (Clock.Time < end);
    }

    IEnumerator<Wait> Do(SimPoint point, Action<string>? callback)
    {
        PointThere();
        switch (point.Action)
        {
            case PointAction.Click:
                ShowClick();
                InputS.SetMouseButtonDown(0, true);
                foreach (var one in Touched.ToArray()) one.SetMouseUpAsButton();
                yield return Wait.Frame;
                InputS.SetMouseButtonDown(0, false);
                yield return Wait.Frame;
                InputS.SetMouseButtonUp(0, true);
                yield return Wait.Frame;
                InputS.SetMouseButtonUp(0, false);
                break;
            case PointAction.ClickDown:
                ShowPress(true);
                InputS.SetMouseButtonDown(0, true);
                InputS.SetMouseButton(0, true);
                Press();
                yield return Wait.Frame;
                InputS.SetMouseButtonDown(0, false);
                break;
            case PointAction.ClickUp:
                ShowPress(false);
                InputS.SetMouseButton(0, false);
                InputS.SetMouseButtonUp(0, true);
                LetGo(isOnPurpose: true);
                yield return Wait.Frame;
                InputS.SetMouseButtonUp(0, false);
                break;
            case PointAction.ClickCircle:
                ShowClick();
                break;
            case PointAction.ClickDownCircle or PointAction.ClickUpCircle:
                ShowPress(point.Action == PointAction.ClickDownCircle);
                break;
            case PointAction.InputString:
                foreach (char letter in point.Text)
                {
                    InputS.SetInputString(letter.ToString());
                    yield return Wait.Frame;
                    InputS.SetInputString("");
                    yield return Wait.Seconds(LetterSeconds);
                }
                yield return Wait.Seconds(LetterSeconds);
                break;
            case PointAction.Callback:
                callback?.Invoke(point.Text);
                break;
            case PointAction.Hide:
                AnimHelperStop();
                break;
        }
    }

    void TellOfHint()
    {
        var told = onHintShown;
        onHintShown = null;
        told?.Invoke();
    }

    void PointThere()
    {
        var tip = GetFingerPointPos();
        InputS.SetMousePosition(tip.X, tip.Y);
    }

    // Buttons hear a real finger by themselves; the hand has to tell them.

    void Press()
    {
        pressed = [.. Touched];
        foreach (var one in pressed) one.SetMouseDown();
    }

    /// <summary>What was pressed doesn't stay so for ever, wherever the hand is now.</summary>
    void LetGo(bool isOnPurpose = false)
    {
        var released = pressed;
        pressed = [];
        var touched = isOnPurpose ? Touched.ToArray() : [];
        foreach (var one in released)
            if (one && touched.Contains(one)) one.SetMouseRelease();
            else if (one) one.SetMouseUp();
    }

    IEnumerable<TouchBehaviourS> Touched =>
        PointerMessages.At(Camera.Main.ToScreen(GetFingerPointPos())).SelectMany(o => o.Behaviours.OfType<TouchBehaviourS>());
}
