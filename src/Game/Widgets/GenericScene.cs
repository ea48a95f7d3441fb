namespace Quendrix;

/// <summary>The base of screens that need nothing but what all screens share.</summary>
public class GenericScene : QuendrixController;
