using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>The pale plate that stays at a sticker's home while the sticker is away.</summary>
static class MatchBlankTemplate
{
    [ModuleInitializer]
    internal static void Register() => Templates.Register("Templates/Tasks/Common/MatchBlank", () =>
    {
        var blank = Sprite.Create("MatchBlank", null, TaskUtils.FindCollection("FrameCollection")!, "texture_stroke1");
        blank.Borders = Borders.All(0.4f);
        blank.Size = new(100, 100);
        blank.Alpha = 0.55f;
        return blank.Object;
    });
}
