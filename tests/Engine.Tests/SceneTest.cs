namespace Quendrix.Engine.Tests;

/// <summary>A fresh scene with stepped clocks for each test, and the log lines that it wrote.</summary>
public abstract class SceneTest : IDisposable
{
    protected List<(LogKind Kind, string Text)> Lines { get; } = [];

    protected SceneTest()
    {
        Clock.FollowSteps();
        Scene.Reset();
        GameLoop.Begin();
        Log.ToConsole = false;
        Log.Written += Note;
    }

    protected static void Frames(int count, float seconds = 1 / 60f)
    {
        for (var i = 0; i < count; i++) GameLoop.Step(seconds);
    }

    public virtual void Dispose()
    {
        Scene.Reset();
        Log.Written -= Note;
        Log.ToConsole = true;
        GC.SuppressFinalize(this);
    }

    void Note(LogKind kind, string text, string stack) => Lines.Add((kind, text));
}
