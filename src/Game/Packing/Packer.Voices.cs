namespace Quendrix.Packing;

/// <summary>Tells "assets/lessons/speak.py" what the lessons want spoken, in all languages.</summary>
public sealed partial class Packer
{
    /// <summary>Prints the recordings as JSON. Gives the exit code of the program.</summary>
    public static int ListVoices(string assets)
    {
        var packer = new Packer(Path.GetFullPath(assets), 1024, Path.Join(Path.GetTempPath(), "quendrix-voices"));
        var catalogue = packer.ReadSource(packer.CatalogueFile) ?? Json.Missing;
        var lessons = catalogue["lessons"].Items.Concat(catalogue["system_lessons"].Items)
            .SelectMany(entry => packer.LanguagesOf(entry).Select(language => packer.Open(entry, language))).ToArray();
        // With a lesson missing from the list, the tool would delete its recordings.
        if (lessons.Length == 0 || lessons.Contains(null))
        {
            packer.mistakes.Print();
            return 1;
        }
        Console.WriteLine(Json.Array(lessons.SelectMany(lesson => lesson!.Recordings).Select(recording => recording.Order())));
        return 0;
    }
}
