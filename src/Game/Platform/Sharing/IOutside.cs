namespace Quendrix;

/// <summary>What leads out of the game: the browser, the store, other people. Phones and tests have their own.</summary>
public interface IOutside
{
    /// <summary>Shows a web address, or tells the user how to get there.</summary>
    void Open(string address);

    /// <summary>Passes a text or a file on, tells the user where it went, and always calls back.</summary>
    void Share(ShareRequest request, Action<ShareOutcome> done);

    /// <summary>Copies a file to where the user keeps such files, tells the user where, and always calls back.</summary>
    void Save(ShareRequest request, Action<ShareOutcome> done);
}
