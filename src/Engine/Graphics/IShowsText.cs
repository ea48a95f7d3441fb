namespace Quendrix.Engine;

/// <summary>A visual whose words can be read on the screen: scripts find it by them.</summary>
public interface IShowsText
{
    /// <summary>What the reader sees, without tags.</summary>
    string ShownText { get; }
}
