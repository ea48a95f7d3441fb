using System.Globalization;

namespace Quendrix;

/// <summary>What the play script command "autotest" is asked to do.</summary>
/// <param name="Lesson">Null for all published lessons.</param>
/// <param name="Tasks">Ids; empty for all tasks.</param>
/// <param name="Level">From 0.</param>
/// <param name="Language">Such as "es"; empty for that of a first start.</param>
/// <param name="Shots">A folder for pictures; empty for none.</param>
sealed record AutoTestOptions(int? Lesson, int[] Tasks, int Level, string Language, string Shots)
{
    const int Sampler = 1000, DefaultLevel = 1, HighestLevel = 3;

    public static AutoTestOptions Parse(string[] words)
    {
        var options = new AutoTestOptions(null, [], DefaultLevel, "", "");
        for (int i = 0; i < words.Length; i += 2)
        {
            string value = words[i + 1];
            options = words[i] switch
            {
                "--lesson" => options with { Lesson = Number(value) },
                "--task" => options with { Tasks = [.. value.Split(',').Select(Number)], Lesson = options.Lesson ?? Sampler },
                "--level" => Number(value) is >= 0 and <= HighestLevel and var level
                    ? options with { Level = level }
                    : throw new PlayException($"the levels are 0 to {HighestLevel}"),
                "--language" => options with { Language = value },
                "--shots" => options with { Shots = value },
                _ => throw new PlayException($"{words[i]} is unknown"),
            };
        }
        return options;

        static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
    }
}
