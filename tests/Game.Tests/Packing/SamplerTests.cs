/*
 * Checks that the merged tasks of two preloaded lessons cover the task types and views, and that
 * parsing them loses no text or number. The constructor parses the merged JSON into a lesson,
 * while the same JSON is kept for comparison; xUnit builds a new instance, and so parses again,
 * for each test. The second test flattens each source task into its leaves and looks each one up
 * among the values that reflection gathers from the model at the same index.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;
using Quendrix.Models.Tasks;

namespace Quendrix.Tests;

/// <summary>The sampler holds every kind of task once, so that each can be looked at and tested.</summary>
public sealed class SamplerTests : GameTest
{
    /// <summary>Keys whose value names one of a few kinds, which the models hold under other names.</summary>
    static readonly string[] kinds = ["alignment", "keyboard", "type", "view", "unjumble"];

    readonly Lesson sampler = new() { number = 1000, language = "gb" };
    readonly Json source = BothLessons();

    /// <summary>Lesson 1000 with the tasks of lesson 1001 added.</summary>
    public static Json BothLessons()
    {
        var both = Read(1000);
        foreach (var task in Read(1001)["tasks"].Items) both["tasks"].Add(task);
        return both;

        static Json Read(int number) => Json.Parse(Assets.Text($"Preloaded/lessons/json/en-gb/lesson-{number}")!);
    }

    public SamplerTests() => sampler.UpdateFromJson(source.ToString(), Lesson.TaskParsing.FullTaskParsing);

    [Fact]
    public void Every_type_and_every_view_is_there()
    {
        // Both sides are sorted, so a missing type fails as surely as an unknown one. "error" is
        // appended because it is expected in the list without needing a task in the sampler.
        Assert.Equal(TaskTypes.All.Order(), sampler.tasks!.Select(task => task.type).Append("error").Distinct().Order());
        // Lessons have no word for the view of a bubble: "bubble" is another name of the pictures'.
        Assert.Equal([TaskChooseAnswers.View.Bubble], Missing<TaskChooseAnswers, TaskChooseAnswers.View>(task => task.view));
        Assert.Empty(Missing<TaskClassify, TaskClassify.View>(task => task.view));
        Assert.Empty(Missing<TaskFindWords, TaskFindWords.View>(task => task.view));
        Assert.Empty(Missing<TaskUnjumble, TaskUnjumble.View>(task => task.view));
        Assert.Empty(Missing<TaskMemorizeKeyVerse, TaskMemorizeKeyVerse.View>(task => task.view));
        Assert.Empty(Missing<TaskMarkWords, TaskMarkWords.View>(task => task.view));
        Assert.Empty(Missing<TaskAnimatedStory, TaskAnimatedStory.View>(task => task.view));
        Assert.Empty(Missing<TaskColorizeImage, TaskColorizeImage.View>(task => task.view));

        // With no task of the given class, all values of its view count as missing.
        IEnumerable<TView> Missing<TTask, TView>(Func<TTask, TView> viewOf) where TView : struct, Enum =>
            Enum.GetValues<TView>().Except(sampler.tasks!.OfType<TTask>().Select(viewOf));
    }

    [Fact]
    public void Every_model_holds_what_its_source_says()
    {
        Assert.Empty(Warnings);
        var lost = new List<string>();
        // Source and model are paired by index alone, so parsing must keep the order of the tasks
        // and drop none.
        for (int i = 0; i < source["tasks"].Count; i++)
        {
            var task = sampler.tasks![i];
            var values = new Values(task);
            foreach (var (path, leaf) in Leaves(source["tasks"][i], ""))
                if (!kinds.Contains(path.Split('.')[^1]) && !values.Has(leaf)) lost.Add($"{task.type} {task.viewStr}{path} = {leaf}");
        }
        Assert.Empty(lost);
    }

    static IEnumerable<(string Path, Json Leaf)> Leaves(Json node, string path)
    {
        // Array items keep the path of their array: {"a":[{"b":1},{"b":2}]} gives ".a.b" twice.
        // Empty objects and arrays give no leaf and go unchecked.
        if (node.IsObject) return node.Members.SelectMany(member => Leaves(member.Value, $"{path}.{member.Key}"));
        return node.IsArray ? node.Items.SelectMany(item => Leaves(item, path)) : [(path, node)];
    }

    /// <summary>All texts and numbers that can be reached from a model.</summary>
    sealed class Values
    {
        /// <summary>
        /// Compared by reference, so that equal but separate objects are both walked.
        /// </summary>
        readonly HashSet<object> seen = new(ReferenceEqualityComparer.Instance);
        readonly List<string> texts = [];
        readonly HashSet<double> numbers = [];
        /// <summary>
        /// After a split each piece may be found in a different field: "a;b" passes if "a" and "b"
        /// are both known somewhere.
        /// </summary>
        static readonly char[] marks = [',', ';', '.', '+', '[', ']', '{', '}', '<', '>'];

        public Values(Task task)
        {
            // Read by name, so its values count even where the field walk would not reach them.
            Collect(task.areas);
            Collect(task);
        }

        /// <summary>
        /// Numbers are narrowed to float because Collect stores them so: 0.1 as a double would not
        /// equal 0.1f. Booleans and nulls pass unchecked.
        /// </summary>
        public bool Has(Json leaf) => leaf.IsNumber ? numbers.Contains((float)leaf.AsDouble()) : !leaf.IsText || Has(leaf.AsText());

        // Lists and marks in a text are taken apart by the models.
        bool Has(string text) => Found(text) || text.Split(marks).All(Found);

        /// <summary>
        /// A text also counts as found when the model turned it into a number, or when it is merely
        /// part of a longer known text, with case respected.
        /// </summary>
        bool Found(string text) =>
            float.TryParse(text, CultureInfo.InvariantCulture, out float number) && numbers.Contains(number)
            || new[] { text, TextUtils.PreprocessText(text), text.Replace("_", "") }.Any(form => texts.Any(known => known.Contains(form)));

        void Collect(object? value)
        {
            // The order matters: strings are also IConvertible and IEnumerable, and enums and
            // booleans are IConvertible, so they must be caught before those cases.
            switch (value)
            {
                // Neither the source itself nor what its fingerprints are made from.
                case null or Json or Lesson or TaskHashes or bool: break;
                case string text: texts.Add(text); break;
                case Color color: texts.Add(color.ToString()); break;
                case Enum name: texts.Add(name.ToString().ToLowerInvariant()); break;
                case IConvertible number: numbers.Add(number.ToSingle(CultureInfo.InvariantCulture)); break;
                case IEnumerable items:
                    foreach (var item in items) Collect(item);
                    break;
                default:
                    // Stops the recursion where models refer back to each other.
                    if (!seen.Add(value)) break;
                    // Private fields declared in a base class are not returned here, even with
                    // FlattenHierarchy.
                    foreach (var field in value.GetType()
                        .GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.FlattenHierarchy))
                        Collect(field.GetValue(value));
                    break;
            }
        }
    }
}
