namespace Quendrix.Engine;

/// <summary>What an asset is asked for as: a picture, a sound and a text may share one name.</summary>
public enum AssetKind { Any, Text, Picture, Sound }
