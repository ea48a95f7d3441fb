using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>What every text is a copy of. The settings of the font choose one by name.</summary>
static class TextTemplates
{
    [ModuleInitializer]
    internal static void Register()
    {
        foreach (var name in (string[])["TextUI", "TextUINew", "TextUiHindi"])
            Templates.Register("Templates/Common/" + name, () =>
            {
                var o = new SceneObject(name);
                o.Add<Label>();
                o.Add<UiText>();
                return o;
            });
    }
}
