namespace Quendrix.Engine;

/// <summary>An unseen polygon that marks a place to touch, to write on or to measure by.</summary>
public sealed class BoxAttachment(string name, AttachmentPoints points) : Attachment(name, points);
