namespace Quendrix.Engine;

/// <summary>A field that is empty in a copy, and a class whose fields are always empty there (handles, subscribers).</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class)]
public sealed class NotClonedAttribute : Attribute;
