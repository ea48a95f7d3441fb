namespace Quendrix.Packing;

/// <summary>Tells "assets/lessons/speak.py" what the English lessons want spoken.</summary>
public sealed partial class Packer
{
    /// <summary>Prints the recordings as JSON. Gives the exit code of the program.</summary>
    public static int ListVoices(string assets)
    {
        var packer = new Packer(Path.GetFullPath(assets), 1024, drawn: "");
        var catalogue = packer.ReadSource(packer.CatalogueFile) ?? Json.Missing;
        var lessons = catalogue["lessons"].Items.Concat(catalogue["system_lessons"].Items).Select(entry => packer.Open(entry, "en-gb")).ToArray();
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
