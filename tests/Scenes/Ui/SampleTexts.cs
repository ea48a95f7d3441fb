/*
 * Keeps one set of dialog texts for each language, so that a layout can be tried with short and
 * long words alike. The fields are matched by position and all are strings, so two swapped texts
 * still compile; a new field needs its text at the same place in each entry.
 */
namespace Quendrix.Scenes;

/// <summary>What dialogs and messages say, as parents read it: words of German and Russian are longer.</summary>
public sealed record SampleTexts(string Language, string Question, string Short, string Long, string Yes, string No, string Other, string Link)
{
    /// <summary>
    /// Built once and then shared: each read returns the same array, so a changed element is seen
    /// by all readers. The braces in the links are plain characters, as these strings are not
    /// interpolated.
    /// </summary>
    public static SampleTexts[] All { get; } =
    [
        new("English", "Delete all lessons?", "You can fetch them again at any time.",
            "Lessons take up space on this device. You can clear them and get them again later. Stars and diamonds stay. "
            + "While there is no internet, you can play all the lessons that are already here.",
            "Yes", "No", "Ask me again tomorrow", "Read more on {https://example.org/lessons} with a grown-up."),
        new("Deutsch", "Alle Lektionen löschen?", "Du kannst sie jederzeit wieder herunterladen.",
            "Lektionen belegen Speicherplatz auf diesem Gerät. Du kannst sie löschen und später wieder herunterladen. Sterne "
            + "und Diamanten bleiben erhalten. Ohne Internetverbindung kannst du alle Lektionen spielen, die schon da sind.",
            "Ja", "Abbrechen", "Erinnere mich morgen daran", "Mehr steht auf {https://example.org/lektionen}, lies es mit einem Erwachsenen."),
        new("Русский", "Удалить все уроки?", "Их можно скачать снова в любое время.",
            "Уроки занимают место на этом устройстве. Их можно удалить и позже скачать снова. Звёзды и бриллианты останутся. "
            + "Пока нет интернета, можно проходить все уроки, которые уже загружены.",
            "Да", "Отменить", "Напомнить мне завтра", "Подробнее на {https://example.org/uroki}, прочитай вместе со взрослыми."),
    ];
}
