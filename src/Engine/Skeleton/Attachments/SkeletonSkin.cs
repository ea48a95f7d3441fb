namespace Quendrix.Engine;

/// <summary>A set of attachments by slot and name. What a skin lacks is taken from the skin "default".</summary>
public sealed class SkeletonSkin(string name)
{
    readonly Dictionary<(int Slot, string Name), Attachment> attachments = [];

    public string Name => name;
    public IEnumerable<KeyValuePair<(int Slot, string Name), Attachment>> Attachments => attachments;

    public Attachment? Find(int slot, string attachment) => attachments.GetValueOrDefault((slot, attachment));
    internal void Add(int slot, string attachment, Attachment value) => attachments[(slot, attachment)] = value;
}
