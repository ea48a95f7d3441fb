using System.Text.RegularExpressions;

namespace Quendrix.Packing;

/// <summary>What can be wrong in the list of languages and in the tables of app texts, so that a child would see English.</summary>
static partial class TextsCheck
{
    [GeneratedRegex("^[a-z]{2}-[a-z]{2}$")]
    private static partial Regex LanguageName();

    public static bool IsLanguage(string name) => LanguageName().IsMatch(name);

    /// <param name="flags">The folder of the flags; without it none is looked for.</param>
    public static void CheckLanguages(string file, Json source, string flags, Mistakes mistakes)
    {
        var lines = new JsonLines(File.ReadAllText(file), source, (name, line) => mistakes.Add(file, line, $"\"{name}\" is there twice"));
        var names = new HashSet<string>();
        foreach (var locale in source["languages"].Items.SelectMany(language => language["locales"].Items))
        {
            string key = locale["client_name"].AsText() == "" ? "name" : "client_name", name = locale[key].AsText();
            if (!IsLanguage(name)) Add(key, $"A language is named like \"de-de\", in small letters, and not \"{name}\"");
            else if (!names.Add(name))
                Add(key, $"Two languages are named \"{name}\"{(key == "name" ? "" : ": a new one needs no \"client_name\" and \"client_short_name\"")}");
            string flag = locale["flag"].AsText() is not "" and var own ? own : $"flag-{name}.png";
            if (Directory.Exists(flags) && !File.Exists(Path.Join(flags, Path.ChangeExtension(flag, ".svg"))))
                Add("flag", $"There is no flag \"{Path.ChangeExtension(flag, ".svg")}\" in \"assets/lessons/flags\"");

            void Add(string key, string text) => mistakes.Add(file, lines.Of(locale, key), text);
        }
    }

    /// <summary>The game takes no text of a table in which a row is wrong.</summary>
    public static void CheckTable(string file, string text, Mistakes mistakes)
    {
        string[] rows = text.Split('\n');
        int columns = rows[0].Split('\t').Length;
        if (!rows[0].StartsWith("language_short_id\t"))
            mistakes.Add(file, 1, "The first row has to be \"language_short_id\", a tab, and the short code of the language, such as \"de\"");
        else
            foreach (var (i, row) in rows.Index())
                if (row.Trim() != "" && row[0] != '-' && row.Split('\t').Length < columns)
                    mistakes.Add(file, i + 1, "Between the key and its text there has to be a tab, not spaces");
    }
}
