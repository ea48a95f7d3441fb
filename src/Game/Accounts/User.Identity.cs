namespace Quendrix;

public static partial class User
{
    /// <summary>Names the folder of the child's results. Children of a class will have their own.</summary>
    public static string GetIdentifier() => "default";
}
