/*
 * Wraps a sequence so that an exception in one of its steps ends it and reaches the callback
 * instead of escaping; the waits are passed on unchanged.
 */
namespace Quendrix;

/// <summary>Starts sequences whose callers are told of a failure.</summary>
public static class SequenceUtils
{
    /// <summary>Tells the end: nothing when it went well, else the exception.</summary>
    public static Sequence StartThrowingSequence(this Behaviour behaviour, IEnumerator<Wait> steps, Action<Exception?> done) =>
        behaviour.StartSequence(RunThrowingIterator(steps, done));

    public static IEnumerator<Wait> RunThrowingIterator(IEnumerator<Wait> steps, Action<Exception?> done)
    {
        // Disposing the wrapper early also disposes the steps, but done is not called then.
        using (steps)
        {
            while (true)
            {
                Exception? failure = null;
                bool isOver = false;
                // C# allows no yield return inside a try with a catch, so the outcome is kept in
                // locals and handled afterwards.
                try
                {
                    isOver = !steps.MoveNext();
                }
                catch (Exception e)
                {
                    failure = e;
                }
                if (isOver || failure != null)
                {
                    done(failure);
                    yield break;
                }
                yield return steps.Current;
            }
        }
    }
}
