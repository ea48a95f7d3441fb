namespace Quendrix;

/// <summary>What leads out of the game: the browser, the store, other people. Phones and tests have their own.</summary>
public interface IOutside
{
    /// <returns>False when nothing opened.</returns>
    bool Open(string address);

    /// <param name="done">Always called: whether it went out, what was done, and where it went.</param>
    void Share(string text, Action<bool, string, string> done);
}
