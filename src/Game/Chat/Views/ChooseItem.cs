namespace Quendrix.Handlers;

/// <summary>An answer that a room offers as a card.</summary>
/// <param name="Text">The answer, or the caption of its picture.</param>
/// <param name="Color">Clear for the usual colour.</param>
public sealed record ChooseItem(int Id, string Text, bool Correct, Color Color = default, string ImagePath = "", Picture? Picture = null);
