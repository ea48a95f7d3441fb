using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>An ink pot that gets emptier while a child writes, and is filled again.</summary>
public class animInkpot : Behaviour
{
    const int Full = 5;

    int level = Full;

    [ModuleInitializer]
    internal static void RegisterTemplate() => Templates.Register("Templates/Tasks/Common/prefInkPot", () =>
    {
        var pot = Sprite.Create("inkpot", null, TaskUtils.FindCollection("InkpotCollection")!, "inkpot_05");
        pot.Object.Add<animInkpot>();
        return pot.Object;
    });

    public void animStart() => Show(Full);
    public void animNext() => Show(level > 1 ? level - 1 : Full);

    /// <summary>Shows the ink level after the given number of steps.</summary>
    public void animFrame(int iFrame) => Show(Full - iFrame % Full);

    void Show(int level)
    {
        this.level = level;
        if (Object.Get<Sprite>() is { } sprite) sprite.SpriteName = $"inkpot_{level:00}";
    }
}
