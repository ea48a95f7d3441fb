namespace Quendrix.Scenes;

/// <summary>
/// Verses in languages with letters of their own. What is asked stands in parentheses; without any, all is but the place in brackets.
/// </summary>
public sealed record VerseSamples(string Language, string Name, string Short, string Long)
{
    public static VerseSamples[] All { get; } =
    [
        new("gb", "English", "(God) is (love).",
            "[John 3:16] For God so loved the world, that he gave his only begotten Son, that whosoever believeth in him "
            + "should not perish, but have everlasting life."),
        new("ru", "Русский", "Бог есть (любовь).",
            "[Иоанна 3:16] Ибо так возлюбил Бог мир, что отдал Сына Своего Единородного, дабы всякий верующий в Него, не "
            + "погиб, но имел жизнь вечную."),
        new("hi", "हिन्दी", "(परमेश्वर) प्रेम है", "परमेश्वर प्रेम है, और जो प्रेम में रहता है वह परमेश्वर में रहता है"),
        new("zh", "中文", "神 就是 (爱)", "神 爱 世人， 甚至 将 他的 独生子 赐给 他们"),
    ];

    /// <summary>The game speaks it from now on.</summary>
    public void Speak()
    {
        var languages =
            All.Select(sample =>
                $$"""{"name":"{{sample.Language}}","locales":[{"name":"{{sample.Language}}-{{sample.Language}}","client_short_name":"{{sample.Language}}"}]}""");
        Localization.UpdateLangugesJson($$"""{"languages":[{{string.Join(',', languages)}}]}""", false);
        Settings.Language = Language;
    }
}
