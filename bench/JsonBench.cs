/*
 * Times the engine's Json.Parse against JsonDocument on the same hundred generated lessons. The
 * texts are made before the measuring starts, so writing them is not part of either time.
 */
using System.Text.Json;
using Quendrix.Engine;

namespace Quendrix.Bench;

static class JsonBench
{
    const int Lessons = 100;

    public static IEnumerable<Comparison> Run()
    {
        var texts = Enumerable.Range(0, Lessons).Select(Lesson).ToArray();
        yield return Comparison.Of("Json: reading lessons into a tree", _ =>
        {
            foreach (var text in texts) Json.Parse(text);
        }, "the framework's bare parse", _ =>
        {
            foreach (var text in texts) JsonDocument.Parse(text).Dispose();
        }, limit: 2.5);
    }

    static string Lesson(int number)
    {
        // Seeded with the lesson's number: the lessons differ from one another but are the same on
        // each run.
        var random = new Random(number);
        var tasks = Json.Array();
        for (var i = 0; i < 12; i++)
        {
            // Twelve tasks with six answers each; the quotes and line breaks in the answers make
            // the parsers handle escapes too.
            var answers = Json.Array();
            for (var k = 0; k < 6; k++)
                answers.Add(new Json { ["text"] = $"Answer \"{k}\"\n", ["correct"] = k == 1, ["x"] = random.NextDouble() * 100,
                    ["sound"] = $"a{k}.mp3" });
            tasks.Add(new Json
            {
                ["id"] = i, ["type"] = "quiz", ["title"] = $"Task {i}", ["scale"] = 0.75, ["picture"] = $"cat{i}.png",
                ["text"] = "And the waters prevailed upon the earth an hundred and fifty days.", ["answers"] = answers,
            });
        }
        return new Json { ["ts"] = 1700000000 + number, ["title"] = $"Lesson {number}", ["tasks"] = tasks }.ToString();
    }
}
