namespace Quendrix.Engine;

/// <summary>
/// Work that rests between frames: an iterator that yields waits. It runs at once up to its first wait, belongs to the
/// behaviour that started it, and ends with it. Yielding a sequence waits for its end; a stopped one never ends.
/// </summary>
public sealed class Sequence : Wait
{
    readonly Stack<IEnumerator<Wait>> iterators = new();
    Wait? current;
    long waitingSince;
    bool stepping;

    internal Behaviour Owner { get; }

    /// <summary>False once it ended or was stopped, be it before the starting call returned.</summary>
    public bool IsRunning { get; private set; } = true;

    /// <summary>Ran to its own end.</summary>
    public bool IsFinished { get; private set; }

    internal Sequence(Behaviour owner, IEnumerator<Wait> steps)
    {
        Owner = owner;
        iterators.Push(steps);
    }

    /// <summary>Never goes on; the step that is running now, if any, is not cut short.</summary>
    public void Stop()
    {
        if (!IsRunning) return;
        IsRunning = false;
        if (!stepping) DisposeIterators();
    }

    protected internal override bool IsOver => IsFinished;

    internal void RunIfDue(Moment moment)
    {
        if (!IsRunning || stepping || !Owner || current!.AskedAt != moment) return;
        if (waitingSince == Clock.Frame && moment == Moment.Sequences) return;
        bool over;
        try
        {
            over = current.IsOver;
        }
        catch (Exception e)
        {
            Fail(e);
            return;
        }
        if (over) Run();
    }

    internal void Run()
    {
        stepping = true;
        try
        {
            while (IsRunning && Step()) { }
        }
        catch (Exception e)
        {
            Fail(e);
        }
        stepping = false;
        if (!IsRunning) DisposeIterators();
    }

    /// <summary>True when the next step may follow at once.</summary>
    bool Step()
    {
        if (!iterators.Peek().MoveNext())
        {
            iterators.Pop().Dispose();
            if (iterators.Count > 0) return true;
            // Stopped in its last step: who waits for it never goes on.
            IsFinished = IsRunning;
            IsRunning = false;
            return false;
        }
        var wait = iterators.Peek().Current;
        if (wait is Nested nested)
        {
            iterators.Push(nested.Steps);
            return true;
        }
        current = wait;
        waitingSince = Clock.Frame;
        return wait.Begin();
    }

    void Fail(Exception e)
    {
        IsRunning = false;
        Log.Exception(e, "Sequence of " + Owner);
        if (!stepping) DisposeIterators();
    }

    void DisposeIterators()
    {
        while (iterators.TryPop(out var steps)) Guard.Run(steps.Dispose, "Ending a sequence");
    }
}
