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
        var (names, codes) = (new HashSet<string>(), new HashSet<string>());
        foreach (var (language, locale) in source["languages"].Items.SelectMany(language => language["locales"].Items.Select(locale => (language, locale))))
        {
            string key = locale["client_name"].AsText() == "" ? "name" : "client_name", name = locale[key].AsText();
            string code = locale["client_short_name"].AsText() is not "" and var other ? other : language["name"].AsText();
            if (!IsLanguage(name)) Add(key, $"A language is named like \"de-de\", in small letters, and not \"{name}\"");
            else if (!names.Add(name))
                Add(key, $"Two languages are named \"{name}\"{(key == "name" ? "" : ": a new one needs no \"client_name\" and \"client_short_name\"")}");
            else if (!codes.Add(code))
                mistakes.Add(file, lines.Of(language, "name"), $"Two languages have the short code \"{code}\": for \"{name}\" write \"{name[..2]}\"");
            else if (!File.Exists(Path.Join(Path.GetDirectoryName(file), $"app_texts.{name}.tsv")))
                Add(key, $"There is no \"app_texts.{name}.tsv\" beside this file: copy \"app_texts.en-gb.tsv\", and translate it");
            string flag = locale["flag"].AsText() is not "" and var own ? own : $"flag-{name}.png";
            if (Directory.Exists(flags) && !File.Exists(Path.Join(flags, Path.ChangeExtension(flag, ".svg"))))
                Add("flag", $"There is no flag \"{Path.ChangeExtension(flag, ".svg")}\" in \"assets/lessons/flags\"");

            void Add(string key, string text) => mistakes.Add(file, lines.Of(locale, key), text);
        }
    }

    /// <summary>The game takes no text of a table in which a row is wrong, or whose first row names another language.</summary>
    /// <param name="language">The short code of the table's language; null for a table that is for all languages.</param>
    public static void CheckTable(string file, string text, string? language, Mistakes mistakes)
    {
        string[] rows = text.Split('\n'), header = rows[0].TrimEnd().Split('\t');
        int columns = header.Length;
        if (header[0] != "language_short_id" || !header[1..].Contains(language ?? header[^1]))
            mistakes.Add(file, 1, $"The first row has to be \"language_short_id\", a tab, and the short code of the language, \"{language ?? "gb"}\"");
        else
            foreach (var (i, row) in rows.Index())
                if (row.Trim() != "" && row[0] != '-' && row.Split('\t').Length < columns)
                    mistakes.Add(file, i + 1, "Between the key and its text there has to be a tab, not spaces");
    }
}
