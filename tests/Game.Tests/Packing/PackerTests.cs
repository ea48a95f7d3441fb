using System.Security.Cryptography;
using System.Text;
using Quendrix.Packing;
using SkiaSharp;

namespace Quendrix.Tests;

public sealed class PackerTests : GameTest
{
    string layouts = "{}", catalogue = """{ "groups": [], "lessons": [{ "number": 7, "folder": "noah", "published": true }], "system_lessons": [] }""";
    const string Square =
        """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 4"><rect width="8" height="4" stroke="#5A3422" fill="#FF0000"/></svg>""";

    const string Card = """ "type": "choose_answers", "data": { "answers": [{ "id": 1, "short_text": "A", "image": { "raster": "dove.png" }, """,
        OfStories = """ }] }, "additional_data": { "type": "story_scene" } """, OfSongs = """ }] }, "additional_data": { "type": "music_scene" } """;

    /// <summary>The same texts stand in both rows.</summary>
    const string Pair = """
        "items": [{ "id": 1, "part1": { "text": "L" }, "part2": { "text": "Ox" } }, { "id": 2, "part1": { "text": "L" }, "part2": { "text": "Ox" } }]
        """;

    const string Twins = """
        "items": [{ "id": 1, "part1": { "text": "L" }, "part2": { "text": "Ox" } }, { "id": 2, "part1": { "text": "M" }, "part2": { "text": "Ox" } }]
        """;

    readonly string folder = Directory.CreateTempSubdirectory("quendrix-assets-").FullName;

    string? newLanguages;

    string Output => Path.Join(folder, "out");

    public override void Dispose()
    {
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    /// <summary>What the packer says about a lesson, without the path of its folder.</summary>
    (int ExitCode, string[] Lines) Pack(string lesson, string dove = Square)
    {
        foreach (var text in Directory.GetFiles(Path.Join(AppContext.BaseDirectory, "assets/texts")))
            Write("texts/" + Path.GetFileName(text), File.ReadAllText(text));
        if (newLanguages != null) Write("texts/languages.json", newLanguages);
        Write("lessons/catalogue.json", catalogue);
        Write("lessons/layouts.json", layouts);
        Write("lessons/noah/en-gb.json", lesson);
        Write("lessons/noah/icon.svg", Square);
        Write("lessons/noah/dove.svg", dove);

        var console = Console.Out;
        var said = new StringWriter();
        Console.SetOut(said);
        try
        {
            int exitCode = Packer.Run([folder, Output]);
            return (exitCode, said.ToString().Replace(folder + "/lessons/noah/", "").Split('\n', StringSplitOptions.RemoveEmptyEntries));
        }
        finally
        {
            Console.SetOut(console);
        }
    }

    void Write(string path, string text)
    {
        // What stays the same keeps its time, which goes into the packed lessons.
        var file = Path.Join(folder, path);
        if (File.Exists(file) && File.ReadAllText(file) == text) return;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    [Fact]
    public void A_lesson_becomes_what_the_game_asks_the_server_for()
    {
        const string lesson = """
            {
              "title": "Noah",
              "tasks": [{ "id": 1, "points": 0, "type": "bubble", "data": { "title": "Coo!", "bubble": { "text": "Coo!" }, "image": { "raster": "dove.png" } } }]
            }
            """;
        Assert.Equal(0, Pack(lesson).ExitCode);
        var output = new DataFolder(Output);
        var json = output.ReadText("/lessons/json/en-gb/lesson-7.json")!;
        Assert.DoesNotContain('\n', json);
        Assert.Equal(["lessons/images/raster/7/1024/dove.png"], Names("/lessons/images/raster/7/1024/images.zip"));
        Assert.Empty(Names("/lessons/audios/7/gb/sounds.zip"));
        Assert.Equal([64, 128, 256, 512], output.List("/lessons/icons").Select(icon => (int)Texture.Decode(output.ReadBytes(icon)!).Size.X).Order());
        var entry = Json.Parse(output.ReadText("/api/vornelia/v6/lessons/en-gb/level1.json")!)["lessons_vpartner"][0];
        Assert.Equal(("Noah", Json.Parse(json)["ts"].AsLong()), (entry["title"].AsText(), entry["ts"].AsLong()));

        Assert.Empty(Pack(lesson).Lines);
        Assert.Single(Pack(lesson.Replace("Coo!", "Hello!")).Lines);

        // Only a lesson with a later time replaces the one in a family's data folder.
        var changed = DateTimeOffset.UtcNow.AddHours(1);
        File.SetLastWriteTimeUtc(Path.Join(folder, "lessons/layouts.json"), changed.UtcDateTime);
        Assert.Equal(0, Packer.Run([folder, Path.Join(folder, "later")]));
        Assert.Equal(changed.ToUnixTimeSeconds(), Json.Parse(File.ReadAllText(Path.Join(folder, "later/lessons/json/en-gb/lesson-7.json")))["ts"].AsLong());

        IEnumerable<string> Names(string archive) => Zip.Read(output.ReadBytes(archive)!).Select(item => item.Path);
    }

    [Fact]
    public void After_a_change_only_what_it_concerns_is_packed_and_the_result_is_that_of_packing_from_nothing()
    {
        const string noah = """
            { "title": "Noah", "tasks": [{ "id": 1, "points": 0, "type": "bubble", "data": { "title": "Look!", "bubble": { "text": "Coo!" }, "image": { "raster": "dove.png" } } }] }
            """;
        catalogue = """
            { "groups": [], "lessons": [{ "number": 7, "folder": "noah", "published": true }, { "number": 8, "folder": "jonah", "published": true }] }
            """;
        Write("lessons/jonah/en-gb.json", noah.Replace("dove", "whale").Replace("Noah", "Jonah"));
        Write("lessons/jonah/icon.svg", Square);
        Write("art/Lessons/Sea/whale.svg", Square);
        Assert.Equal(0, Pack(noah).ExitCode);
        int drawn = Directory.GetFiles(Output + ".drawn").Length;

        Directory.Delete(Output + ".drawn", recursive: true);
        PackAndCompare(noah.Replace("\"Noah\"", "\"The ark\""));
        Assert.InRange(Directory.GetFiles(Output + ".drawn").Length, 1, drawn - 1);
        Write("art/Lessons/Sea/whale.svg", Square.Replace("#FF0000", "#0000FF"));
        PackAndCompare(noah);
        Write("art/Lessons/Animals/whale.svg", Square.Replace("#FF0000", "#00FF00"));
        PackAndCompare(noah);
        layouts = """{ "bubble": [{ "name": "work", "height": 50 }] }""";
        PackAndCompare(noah);

        void PackAndCompare(string lesson)
        {
            var before = Packed(Output);
            Assert.Equal(0, Pack(lesson).ExitCode);
            var nothing = Path.Join(folder, "nothing");
            foreach (var old in Directory.GetDirectories(folder, "nothing*")) Directory.Delete(old, recursive: true);
            Assert.Equal(0, Packer.Run([folder, nothing]));
            Assert.Equal(Packed(nothing), Packed(Output));
            Assert.NotEqual(before, Packed(Output));
        }

        static Dictionary<string, string> Packed(string folder)
        {
            var output = new DataFolder(folder);
            return output.List("/").ToDictionary(file => file, file => Convert.ToHexString(output.ReadBytes(file)!));
        }
    }

    [Fact]
    public void Mistakes_are_told_with_their_line_and_nothing_is_written()
    {
        var (exitCode, lines) = Pack("""
            {
              "title": "Noah", "text_style": "drak", "additional_data": { "quiz": true, "timer": 0 },
              "image": { "raster": "raven.png" },
              "bible": { "default_version": "KJV", "key_verses": [{ "id": 1, "versions": { "KJV": "Thus did Noah.", "WEB": "Thus Noah did." } }] },
              "tasks": [
                { "id": 1, "points": 0, "type": "choose_answers", "data": { "title": "Look!", "choice": "single", "answers": [
                  { "id": 1, "text": "Noah" },
                  { "id": 1, "txet": "Jonah" }
                ] } },
                { "id": 2, "points": 0, "type": "memorize_key_verse", "data": { "title": "Look!", "verse": "[Genesis 6:22] So did Noah." } }, { "id": 20, "points": 0, "type": "memorize_key_verse", "data": { "title": "Look!", "verse": "Thus did Noah.", "missing_letters": "X" } },
                { "id": 3, "points": 0, "type": "crossword", "data": { "title": "Look!", "geometry": { "width": 3, "height": 3 }, "words": {
                  "horizontal": [{ "id": 1, "word_v2": "ARK", "description": "A ship", "position": { "col": 1, "row": 1 } }],
                  "vertical": [{ "id": 2, "word_v2": "DOVE", "description": "A bird", "position": { "col": 1, "row": 1 } }]
                } } },
                { "id": 4, "points": 0, "type": "find_words", "data": { "title": "Look!", "geometry": { "width": 3, "height": 1 }, "letters": "ARK", "words_description": "The [ARK]",
                  "words": [{ "id": 1, "word": "ARK", "position": { "row": 1, "col": 2 }, "direction": "e" }] } },
                { "id": 5, "points": 0, "type": "juggle", "data": {} },
                { "id": 6, "points": 0, "type": "bubble", "data": { "title": "Look!", "bubble": "Coo!", "areas": [{ "name": "work", "hight": 90 }] } },
                { "id": 7, "points": 0, "type": "choose_answers", "data": { "title": "Look!", "choice_options": { "min_correct_answers": 1 }, "answers": [{ "id": 1 }] } },
                { "id": 8, "points": 0, "type": "unjumble", "tags": ["level-0-opt", "bonus", "level-1"], "data": { "title": "Look!", "unjumble": "codelock", "text": "[ONE]" } }
              ]
            }
            """);
        Assert.Equal(1, exitCode);
        string[] expected =
        [
            "(2): error LESSON: \"text_style\" is \"dark\" or \"light\", and not \"drak\"",
            "(2): error LESSON: Against the clock nobody can answer without time",
            "(3): error LESSON: There is no file for \"raven.png\"",
            "(6): error LESSON: No answer is correct",
            "(8): error LESSON: Nothing reads \"txet\" here. Do you mean \"text\"?",
            "(8): error LESSON: The id 1 is there twice",
            "(10): warning LESSON: \"[Genesis 6:22] So did Noah.\" is not among the lesson's verses",
            "(10): error LESSON: \"missing_letters\" and \"remaining_letters\" leave no letter",
            "(11): error LESSON: \"DOVE\" leaves the crossword",
            "(11): error LESSON: \"DOVE\" meets another word at column 1, row 1",
            "(16): error LESSON: \"ARK\" is not in the letters at row 1, column 2",
            "(17): error LESSON: There is no type of task named \"juggle\"",
            "(17): error LESSON: The task needs a \"title\"",
            "(18): error LESSON: \"bubble\" should be a group",
            "(18): error LESSON: Nothing reads \"hight\"",
            "(18): error LESSON: There is no \"image\"",
            "(19): error LESSON: There are fewer correct answers than",
            "(20): error LESSON: A lock has 2 to 6 wheels",
            "(20): error LESSON: A lesson with levels needs a task tagged \"level-0\"",
        ];
        Assert.All(expected, mistake => Assert.Contains(lines, line => line.StartsWith("en-gb.json" + mistake)));
        Assert.DoesNotContain(lines, line => !expected.Any(mistake => line.StartsWith("en-gb.json" + mistake)));
        Assert.Equal(expected.Length, lines.Length);
        Assert.False(File.Exists(Path.Join(Output, "content.json")));
    }

    [Theory]
    [InlineData("match", """ "view": "stickers", "items": [{ "id": 1, "part2": { "text": "Ox" } }] """, "No item has a place")]
    [InlineData("match", """ "items": [{ "id": 1, "part2": { "text": "Ox" } }] """, "needs a \"part1\" with a \"text\"")]
    [InlineData("classify", """ "layout": "4", "groups": [{ "items": [{ "text": "Ox" }] }] """, "has 4 cells for 1 groups")]
    [InlineData("classify", """ "view": "smileys", "layout": "1", "groups": [{ "items": [{ "text": "Ox" }] }] """, "No group has a \"skel\"")]
    [InlineData("choose_answers", """ "view": "snake", "answers": [{ "id": 1, "text": "Ox" }] """, "The snake needs an")]
    [InlineData("choose_answers", """ "view": "carousel", "answers": [{ "id": 1 }, { "id": 2 }] """, "needs a picture")]
    [InlineData("choose_answers", """ "view": "opposites", "answers": [{ "id": 1 }] """, "needs two \"images\"")]
    [InlineData("choose_answers", """ "view": "toggle", "answers": [{ "id": 1 }, { "id": 1 }] """, "of its own, above 0")]
    [InlineData("choose_answers", """ "view": "drop", "answers": [{ "id": 1 }] """, "No answer is correct")]
    [InlineData("choose_answers", """ "choice": "single", "answers": [{ "id": 1, "text": "Ox", "is_correct": true }, { "id": 2 }] """, "answer 2 would be an empty card")]
    [InlineData("choose_answers", """ "view": "images", "choice": "single", "answers": [{ "id": 1, "skel": { "figure": "dove" }, "is_correct": true }] """, "\"answer_shape\": \"square\"")]
    [InlineData("choose_answers", """ "choice": "single", "answers": [{ "id": 1, "skel": { "figure": "dove" }, "is_correct": true }] """, "or a \"text\"")]
    [InlineData("choose_answers", """ "view": "image_pairs", "answers": [{ "id": 1, "image": { "raster": "dove.png" } }, { "id": 2, "image": { "raster": "dove.png" } }] """, "the same picture")]
    [InlineData("fill_blanks", """ "text": "An [] ox", "images": [{ "id": 1, "word": "ox" }] """, "has no [blank]")]
    [InlineData("fill_blanks", """ "text": "An [ark]", "images": [{ "id": 1, "word": "ox" }] """, "fits the blank [ark]")]
    [InlineData("mark_words", """ "text": "An ox" """, "has no [passage]")]
    [InlineData("mark_words", """ "text": "An [ox]", "mode": "ask", "areas": [{ "name": "work", "height": 70 }] """, "counting wheel")]
    [InlineData("choose_answers", """ "chat": true, "answers": [{ "id": 1, "text": "Ox", "is_correct": true }, { "id": 2, "image": { "raster": "dove.png" } }] """, "card would be empty")]
    [InlineData("choose_answers", """ "view": "images", "answer_shape": "rectangle", "answers": [{ "id": 1, "text": "Ox", "text_anchor": "1,2" }] """, "\"text_anchor\" goes from")]
    [InlineData("animated_story", """ "images": [] """, "nothing to watch")]
    [InlineData("animated_story", """ "images": [{ "id": "1", "text": { "content": "An (ox)", "input": true } }], "frames": [{}] """, "would not be seen")]
    [InlineData("first_letter", """ "chars": [{ "id": 1, "kind": "space" }] """, "no letter")]
    [InlineData("first_letter", """ "chars": [{ "id": 1, "letter": "A" }] """, "no pictures in this language")]
    [InlineData("unjumble", """ "unjumble": "images", "images": [{ "id": 1, "word": "OX" }] """, "needs an \"image\"")]
    [InlineData("unjumble", """ "unjumble": "letters", "text": "METHUSELAHMETHUSELAHMETHUSELAHMETHUSELAHMETHUSELAHMETHUSELAHMETHUSELAHMETHUSELAHMETHUSELAHMETHUSELAHMETHUSELAH" """, "words of 100 letters")]
    public void A_choice_or_text_task_that_cannot_be_played_is_refused(string type, string data, string mistake)
    {
        var (_, lines) = Pack($$"""{ "title": "Test", "tasks": [{ "id": 1, "points": 0, "type": "{{type}}", "data": { {{data}} } }] }""");
        Assert.Contains(lines, line => line.StartsWith("en-gb.json(1)") && line.Contains(mistake));
    }

    [Theory]
    [InlineData(""" { "id": 2, "bg_color": "#FF0000FF" } """, 0)]
    [InlineData(""" { "id": 2, "bg_color": "#FF0000FF", "image": { "raster": "dove.png" } } """, 1)]
    [InlineData(""" "Ark" """, 1)]
    public void An_answer_of_a_chat_is_told_once_when_it_cannot_be_shown(string answer, int times) => Assert.Equal(times, Pack($$"""
        { "title": "Test", "tasks": [{ "id": 1, "points": 0, "type": "choose_answers", "data": {
            "title": "Who?", "chat": true, "choice": "single", "answers": [{ "id": 1, "text": "Ox", "is_correct": true }, {{answer}}]
        } }] }
        """).Lines.Count(line => line.Contains("error")));

    [Theory]
    [InlineData("match", Pair + ""","view": "default" """, true)]
    [InlineData("match", Pair + ""","view": "stickers" """, false)]
    [InlineData("match", """ "view": "stickers", "items": [{ "id": 1, "part1": { "text": "L" } }, { "id": 2, "part1": { "text": "L" } }] """, true)]
    [InlineData("match", Twins, true)]
    [InlineData("match", Twins + ""","view": "puzzle" """, false)]
    [InlineData("sort", """ "items": [{ "text": "Ox" }, { "text": "Ark" }, { "text": "Ox" }] """, true)]
    [InlineData("sort", """ "items": [{ "text": "Ox" }, { "text": "Ox", "image": { "raster": "dove.png" } }] """, false)]
    [InlineData("choose_answers", """ "view": "sort", "answers": [{ "id": 1, "text": "Ox" }, { "id": 2, "text": "Ox" }] """, true)]
    [InlineData("choose_answers", """ "view": "sort", "answers": [{ "bg_color": "#FF0000FF" }, { "bg_color": "#00FF00FF" }] """, false)]
    public void Things_that_look_the_same_cannot_have_places_of_their_own(string type, string data, bool isRefused) => Assert.Equal(isRefused,
        Pack($$"""{ "tasks": [{ "id": 1, "type": "{{type}}", "data": { {{data}} } }] }""").Lines.Any(line => line.Contains("another \"")));

    [Fact]
    public void In_a_quiz_to_sort_no_answer_has_to_be_marked_as_correct() => Assert.DoesNotContain(Pack("""
        { "tasks": [{ "id": 1, "type": "choose_answers", "data": {
            "view": "sort", "choice": "single", "answers": [{ "text": "Ox" }, { "text": "Ark" }]
        } }] }
        """).Lines, line => line.Contains("correct"));

    [Theory]
    [InlineData("first_letter", """{ "name": "work", "height": 80 }""", "These \"areas\" leave no room")]
    [InlineData("first_letter", """{ "name": "work", "height": 40 }, { "name": "work" }""", "This area needs a \"height\"")]
    [InlineData("first_letter", """{ "name": "work", "height": 40 }, { "name": "work", "height": 40 }""", null)]
    [InlineData("slideshow", """{ "name": "bubble", "height": 20 }""", null)]
    [InlineData("slideshow", """{ "name": "bubble", "height": 14 }, { "name": "work", "height": 86 }""", "warning LESSON: These \"areas\" are 100")]
    [InlineData("slideshow", """{ "name": "work", "height": 92 }, { "name": "blank", "height": 8 }""", null)]
    [InlineData("slideshow", """{ "name": "work", "height": 7 }""", "warning LESSON: An area \"work\" of 7 percent")]
    [InlineData("slideshow", """{ "name": "bubble" }, { "name": "work", "height": 80 }""", "warning LESSON: An area \"bubble\" of 0 percent")]
    [InlineData("slideshow", """{ "name": "bubble", "height": 180 }, { "name": "work", "height": 72 }""", "This area needs a \"height\"")]
    [InlineData("colorize_image", """{ "name": "work", "height": 80 }""", "These \"areas\" leave no room")]
    [InlineData("input_text", """{ "name": "work" }""", null)]
    [InlineData("bubble", """{ "name": "blank", "height": 90 }""", null)]
    public void Areas_that_leave_no_room_for_the_task_are_told(string type, string areas, string? message)
    {
        const string work = """{ "name": "work", "height": 40 }""";
        layouts = $$"""
            { "first_letter": [{{work}}, {{work}}], "slideshow": [{{work}}], "colorize_image": [{{work}}], "input_text": [{{work}}], "bubble": [{{work}}] }
            """;
        var (_, lines) = Pack($$"""{ "tasks": [{ "id": 1, "type": "{{type}}", "data": { "areas": [{{areas}}] } }] }""");
        var told = lines.Where(line => line.Contains("area"));
        if (message == null) Assert.Empty(told);
        else Assert.Contains(message, Assert.Single(told));
    }

    [Theory]
    [InlineData(""" "type": "bubble", "event_handlers": { "on_done": [] } """, "no event \"on_done\"")]
    [InlineData(""" "type": "choose_answers", "data": { "view": "positioned_buttons", "answers": [{ "id": 1 }] } """, "needs a \"button\"")]
    [InlineData(""" "type": "memorize_key_verse", "data": { "random_letter": false } """, "\"random_letter\" counts")]
    [InlineData(""" "type": "memorize_key_verse", "tags": ["level-0-opt"] """, "needs the tag \"bonus\" as well: [\"level-0-opt\", \"bonus\"]")]
    [InlineData(""" "type": "find_words", "additional_data": { "chat": false } """, "\"chat\" counts")]
    [InlineData(""" "type": "slideshow", "data": { "hints": ["In"], "hint_properties": [{ "bible_text": true, "vo_start": 5, "vo_end": 2 }] } """, "has to be later than")]
    [InlineData(Card + """ "price": -5 """ + OfStories, "can't be below 0")]
    [InlineData(Card + """ "price": 5 """ + OfStories, "error LESSON: An audio story needs a \"sound_mp3\"")]
    [InlineData(Card + """ "price": 5 """ + OfSongs, "warning LESSON: Without a \"sound_mp3\"")]
    [InlineData(Card + """ "languages": ["en-gb"] """ + OfSongs, "error LESSON: There is no language \"en-gb\", only en, ")]
    [InlineData(Card + """ "languages": ["en", "de"] """ + OfSongs, "warning LESSON: There is no language \"de\"")]
    [InlineData(""" "type": "mini_game", "additional_data": { "game_name": "star" }, "data": {} """, "There is no level \"star\"")]
    [InlineData("""
        "type": "unjumble", "additional_data": { "type": "traffic", "word_groups": [{}] }, "data": { "unjumble": "letters", "text": "[ARK|KRAKE]" }
        """, "not equal to the length of the answer word")]
    public void What_would_not_do_as_its_author_thinks_is_refused(string task, string mistake) => Assert.Contains(
        Pack($$"""{ "title": "Test", "tasks": [{ "id": 1, {{task}} }] }""").Lines, line => line.Contains(mistake));

    [Theory]
    [InlineData(""" "goto_task_id": 9 """, """ "points": 1 """, "leads to 9")]
    [InlineData(""" "points": 1 """, """ "group_task_id": 1 """, "has no head")]
    [InlineData(""" "group_task_id": 1 """, """ "group_task_id": 1, "goto_task_id": 1 """, "has no link to its task 2")]
    [InlineData(""" "group_task_id": 1, "goto_task_id": 2 """, """ "group_task_id": 1, "goto_task_id": 1 """, "never ends: one of")]
    [InlineData(""" "group_task_id": 1, "goto_task_id": 2 """, """ "goto_task_id": 1 """, "leads to task 2, which lacks")]
    public void A_broken_group_of_tasks_is_refused(string first, string second, string mistake) => Assert.Contains(
        Pack($$"""{ "tasks": [{ "id": 1, "type": "input_text", {{first}} }, { "id": 2, "type": "input_text", {{second}} }] }""").Lines,
        line => line.Contains(mistake));

    [Theory]
    [InlineData(1, "warning LESSON: The group 2 leads back to task 1")]
    [InlineData(5, "error LESSON: The group 2 leads to task 5")]
    public void An_answer_may_lead_from_its_group_back_to_the_story(int target, string message) => Assert.Contains(Pack($$"""
        { "tasks": [
            { "id": 1, "type": "input_text" },
            { "id": 2, "type": "input_text", "group_task_id": 2 },
            { "id": 3, "type": "input_text", "group_task_id": 2, "goto_task_id": {{target}} },
            { "id": 4, "type": "input_text", "group_task_id": 2 },
            { "id": 5, "type": "input_text" }] }
        """).Lines, line => line.Contains(message));

    [Fact]
    public void A_lesson_for_the_next_version_of_the_game_is_checked_too()
    {
        catalogue = catalogue.Replace("true", """true, "min_app_version": "99.0.0" """);
        Assert.Contains(Pack("""{ "title": "Noah", "tasks": [{ "id": 1, "type": "bubbel" }] }""").Lines, line => line.Contains("named \"bubbel\""));
    }

    [Fact]
    public void A_small_photo_takes_the_same_part_of_the_screen_in_each_width()
    {
        Directory.CreateDirectory(Path.Join(folder, "lessons/noah"));
        File.WriteAllBytes(Path.Join(folder, "lessons/noah/photo.png"), Texture.Solid(Color.White, 40, 20).ToPng());
        Pack("""{ "title": "Noah", "image": { "raster": "photo.png" }, "tasks": [] }""");
        foreach (var (width, size) in new[] { (768, new Vec2(30, 15)), (1024, new(40, 20)), (1536, new(60, 30)) })
        {
            string output = Path.Join(folder, $"{width}");
            Assert.Equal(0, Packer.Run([folder, output, $"{width}"]));
            var photo = Zip.Read(File.ReadAllBytes(Path.Join(output, $"lessons/images/raster/7/{width}/images.zip"))).Single();
            Assert.Equal(size, Texture.Decode(photo.Read()).Size);
        }
    }

    [Theory]
    // To which task the right and the wrong answer lead, the right one of the second question, and that question itself; -1 is none.
    [InlineData(3, 1, -1, false)]
    [InlineData(1, 1, -1, true)]
    [InlineData(-1, 1, -1, true)]
    [InlineData(-1, 3, 1, false)]
    [InlineData(3, 1, 1, true)]
    [InlineData(-1, 3, -1, false, 2)]
    [InlineData(3, 3, -1, true, 2)]
    [InlineData(-1, 3, -1, true, 3)]
    [InlineData(2, 2, -1, true)]
    public void A_group_has_to_lead_to_its_end(int right, int wrong, int second, bool isRefused, int next = -1) =>
        Assert.Equal(isRefused, Pack($$"""
            { "tasks": [
                { "id": 1, "type": "input_text" },
                { "id": 2, "type": "choose_answers", "group_task_id": 2, "data": { "choice": "single", "answers": [
                    { "id": 1, "text": "Ark", "goto_task_id": {{right}}, "is_correct": true }, { "id": 2, "text": "Ox", "goto_task_id": {{wrong}} }] } },
                { "id": 3, "type": "choose_answers", "group_task_id": 2, "goto_task_id": {{next}}, "data": { "choice": "single", "answers": [
                    { "id": 1, "text": "Dove", "goto_task_id": {{second}}, "is_correct": true }] } }] }
            """).Lines.Any(line => line.Contains("error LESSON: The group 2")));

    [Theory]
    [InlineData("crossword", """ "words": { "horizontal": [], "vertical": [] } """, "no word that is left to the child")]
    [InlineData("find_words", """ "view": "reveal_text", "letters": "____" """, "or are all")]
    [InlineData("find_words", """ "letters": "ONE", "words_description": "[ON]", "angled": true, "words": [{ "word": "ON" }] """, "as many as")]
    [InlineData("find_words", """ "letters": "OXYN", "words_description": "[ON]", "angled": true, "words": [{ "word": "ON" }] """, "along rows")]
    [InlineData("find_words", """ "letters": "ONYX", "words_description": "[ON]", "words": [{ "word": "ON", "direction": "right" }] """, "like on a map")]
    public void A_grid_of_letters_that_cannot_be_played_is_refused(string type, string data, string mistake) => Assert.Contains(
        Pack($$"""{ "tasks": [{ "id": 1, "points": 0, "type": "{{type}}", "data": { "geometry": { "width": 2, "height": 2 }, {{data}} } }] }""").Lines,
        line => line.Contains(mistake));

    [Theory]
    [InlineData(""" "data": { "image": { "raster": "my (camel).png" } } """, "A file can't be named \"my (camel).png\". Call it my-camel.png")]
    [InlineData(""" "data": { "image": { "raster": "Kamel.PNG" } } """, "Call it Kamel.png")]
    [InlineData(""" "data": { "image": { "raster": "big.png" } } """, "no file for \"big.png\", but \"Big.PNG\": call it big.png")]
    [InlineData(""" "data": { "image": { "raster": "ox.png" } } """, "but there is one in \"Animals\"")]
    [InlineData(""" "data": { "image": { "raster": "letter.png" } } """, "This is no picture")]
    [InlineData(""" "data": { "audio": { "voiceover": { "mp3": "letter.mp3" } } } """, "This is no sound")]
    [InlineData(""" "video_url": "letter.mp4", "type": "video" """, "This is no film")]
    [InlineData(""" "data": { "image": { "raster": "dove" } } """, "\"dove\" lacks its ending. Write \"dove.png\"")]
    [InlineData(""" "data": { "image": { "raster": "dove.svg" } } """, "Write \"dove.png\" for the drawing")]
    [InlineData(""" "data": { "image": { "raster": "noah/dove.png" } } """, "without their folder")]
    [InlineData(""" "data": { "audio": { "voiceover": { "mp3": "song.wav" } } } """, "save it as MP3")]
    [InlineData(""" "type": "video", "video_url": "film.mov" """, "\"film.mov\": save it as MP4")]
    [InlineData(""" "data": { "points": 1, "answers": [{ "id": 1 }] } """, "\"points\" has to stand beside \"data\"")]
    [InlineData(""" "type": "mark_words", "data": { "text": "[Noah built" } """, "each [ needs a ]")]
    [InlineData(""" "type": "fill_blanks", "data": { "view": "text_reader", "text": "Look!\n[STRA]", "images": [{ "key": "STAR" }] } """, "Do you mean \"STAR\"?")]
    [InlineData(""" "points": "one" """, "\"points\" has to be a number, and not \"one\"")]
    [InlineData(""" "data": { "answers": [{ "is_correct": "yes" }] } """, "\"is_correct\" has to be true or false")]
    [InlineData(""" "data": { "choice": "multiple", "answers": [{ "id": 1, "is_correct": true }] } """, "how many answers are right")]
    [InlineData(""" "data": { "hints": ["Look!", "Listen!"], "hint_properties": [{ "price": 0 }] } """, "each hint needs one")]
    [InlineData(""" "data": { "hints": ["Thus did Noah"], "hint_properties": [{ "bible_reference": "Genesis 6:21" }] } """, "warning LESSON: These words stand in Genesis 6:22: look whether")]
    [InlineData(""" "data": { "hints": ["Thus did Noah"], "hint_properties": [{ "bible_reference": "Genesis 7:2" }] } """, "error LESSON: This verse stands in Genesis 6:22, and not in Genesis 7:2")]
    [InlineData(""" "data": { "hints": ["In the beginning"], "hint_properties": [{ "bible_reference": "Genisis 1:1" }] } """, "\"Genisis\" may be misspelt: other passages")]
    [InlineData(""" "data": { "background_image": { "fit": "hight" } } """, "only best, height, width, stretch")]
    [InlineData(""" "tags": ["level0"] """, "There is no tag \"level0\"")]
    [InlineData(""" "tags": [] """, "Nobody would see this task")]
    [InlineData(""" "max_app_version": "new" """, "\"max_app_version\" is a version of the game")]
    [InlineData(""" "min_app_version": "3.0.0.0" """, "\"min_app_version\" is a version of the game")]
    [InlineData(""" "type": "colorize_image", "non_colorable_colors": "#000000,#FD24" """, "\"#FD24\" is no colour")]
    [InlineData(""" "data": { "view": "imges" } """, "There is no \"view\" named \"imges\"")]
    [InlineData(""" "data": { "hints": "Look!" } """, "\"hints\" needs brackets: [\"Look!\"]")]
    [InlineData(""" "data": { "hints": { "1": "Look!" } } """, "\"hints\" needs brackets: [\"…\"]")]
    [InlineData(""" "data": { "areas": [{ "name": "work", "bg_color": "#FD24" }] } """, "\"#FD24\" is no colour")]
    [InlineData(""" "type": "memorize_key_verse", "data": { "verse": "[Genesis 7:2] Thus did Noah" } """, "stands in Genesis 6:22, and not in Genesis 7:2")]
    [InlineData(""" "data": { "audio": { "voiceover": { "mp3": "Say girl: A fish" } } } """, "Write \"say girl: A fish\" in place of")]
    [InlineData(""" "data": { "say": "say: A fish" } """, "In \"say\" stands what is said")]
    [InlineData(""" "data": { "audio": { "voiceover": { "mp3": "ox.mp3" } } } """, "There is no file for \"ox.mp3\"\n")]
    [InlineData(""" "data": { "image": { "raster": "loaf.png" } } """, "but \"loaf.SVG\": call it loaf.svg")]
    [InlineData(""" "data": { "image": { "raster": "photo.png" } } """, "no file for \"photo.png\": write \"photo.jpg\"")]
    [InlineData(""" "data": { "image": { "raster": "dove.jpg" } } """, "no file for \"dove.jpg\": write \"dove.png\"")]
    [InlineData(""" "data": { "image": { "raster": "dove-Lines.png" } } """, "Do you mean \"dove-lines.png\"?")]
    [InlineData(""" "data": { "audio": { "voiceover": { "mp3": "anna.mp3" } } } """, "but there is one in the folder \"voice\": put it beside the lesson's text")]
    [InlineData(""" "data": { "say": "anna.mp3" } """, "For a recording write \"audio\": { \"voiceover\": { \"mp3\": \"anna.mp3\" } }")]
    [InlineData(""" "type": "colorize_image", "data": { "images": [{ "image": { "raster": "dove-lines.png" } }] } """, "needs an \"id\" of its own, such as 701")]
    [InlineData(""" "type": "colorize_image", "additional_data": { "new_mask_mode": false }, "data": { "images": [{ "id": 701, "image": { "raster": "dove-lines.png" } }] } """, "Leave that key out")]
    [InlineData(""" "type": "animated_story", "data": { "story": { "scenes": [{ "say": "Look!" }] } } """, "A \"canvas\" is missing")]
    [InlineData(""" "type": "unjumble", "data": { "unjumble": "words", "text": "So did Noah <Genesis 6:22>" } """, "not among the lesson's verses")]
    [InlineData(""" "type": "unjumble", "data": { "text": "ARK" } """, "The task needs an \"unjumble\"")]
    [InlineData(""" "type": "first_letter", "data": { "chars": [{ "letter_id": 2 }] } """, "needs its \"letter\", here \"B\"")]
    [InlineData(""" "type": "first_letter", "data": { "chars": [{ "letter": "A", "letter_id": 2 }] } """, "The letter 2 is \"B\"")]
    [InlineData(""" "type": "first_letter", "data": { "chars": [{ "letter": "B", "letter_id": 9 }] } """, "For \"B\" write \"letter_id\": 2")]
    public void What_the_game_would_pass_over_is_told(string task, string mistake)
    {
        foreach (var name in (string[])["lessons/noah/Big.PNG", "lessons/noah/letter.png", "lessons/noah/letter.mp3", "lessons/noah/letter.mp4"]) Write(name, "Dear Anna");
        Write("lessons/noah/loaf.SVG", Square);
        foreach (var name in (string[])["lessons/noah/photo.jpg", "lessons/noah/voice/anna.mp3"]) Write(name, "");
        Write("art/Lessons/Animals/ox.svg", Square);
        Write("lessons/alphabet/en-gb.json", """{ "A": ["ox.png"], "B": ["ox.png"] }""");
        if (!task.Contains("\"type\"")) task += """, "type": "choose_answers" """;
        Assert.Contains(Pack($$"""
            { "title": "Noah", "pictures_from": ["Noah"],
              "bible": { "default_version": "KJV", "key_verses": [{ "id": 1, "reference": { "text": "Genesis 6:22" }, "versions": { "KJV": "Thus did Noah." } },
                { "id": 2, "reference": { "text": "Genesis 7:1-3" }, "versions": { "KJV": "Come thou into the ark." } }] },
              "tasks": [{ "id": 1, {{task}} }] }
            """).Lines, line => (line + "\n").Contains(mistake));
    }

    [Fact]
    public void What_may_be_meant_as_it_is_stops_no_build_and_is_told_until_it_is_mended()
    {
        const string lesson = """
            { "title": "The storm", "note": "For Anna",
              "bible": { "default_version": "KJV", "key_verses": [{ "id": 1, "reference": { "text": "Mk 4:39" }, "versions": { "KJV": "Peace, be still." } }] },
              "tasks": [{ "id": 1, "points": 1, "type": "input_text", "data": { "title": "What do you say?", "hints": ["Begin like this: Dear Jesus …", "{Mt 8:24}"] } }] }
            """;
        for (int build = 0; build < 2; build++)
        {
            // The lesson itself is not packed again.
            catalogue += " ";
            var (exitCode, lines) = Pack(lesson);
            Assert.Equal(0, exitCode);
            Assert.Equal("en-gb.json(1): warning LESSON: Nothing reads \"note\" here: it is misspelt, or not for this kind of task", lines[0]);
            Assert.StartsWith("Packed the lessons", lines[1]);
        }
    }

    [Fact]
    public void What_fails_in_one_lesson_is_told_there_and_the_others_are_checked()
    {
        catalogue = """{ "lessons": [{ "number": 7, "folder": "noah", "published": true }, { "number": 8, "folder": "jonah", "published": true }] }""";
        Write("lessons/jonah/en-gb.json", """{ "title": "Jonah", "image": { "raster": "whale.png" }, "tasks": [] }""");
        Write("lessons/jonah/icon.svg", Square);
        var (_, lines) = Pack("""{ "title": "Noah", "image": { "raster": "dove.png" }, "tasks": [] }""", dove: "<html><body/></html>");
        Assert.Equal(2, lines.Length);
        Assert.Contains("jonah/en-gb.json(1): error LESSON: There is no file", lines[0]);
        Assert.StartsWith("dove.svg(1): error LESSON: ", lines[1]);
    }

    [Fact]
    public void Each_lesson_earns_its_own_sticker_in_every_language()
    {
        catalogue = """
            { "groups": [{ "lesson_ids": [7, 8, 9] }], "lessons": [{ "number": 7, "folder": "noah", "published": true },
              { "number": 8, "folder": "jonah", "published": true }, { "number": 9, "folder": "album", "published": true }] }
            """;
        const string album = """
            { "title": "My stickers", "tasks": [{ "id": 1, "points": 0, "type": "choose_answers", "additional_data": { "type": "stickers_scene" }, "data": { "title": "My stickers", "answers": [
              { "id": 1, "text": "Noah’s ark", "image": { "raster": "icon.png" } },
              { "id": 2, "text": "Jonah", "image": { "raster": "icon.png" } }
            ] } }] }
            """;
        foreach (string name in (string[])["jonah", "album"]) Write($"lessons/{name}/icon.svg", Square);
        foreach (string language in (string[])["en-gb", "es-es"]) Write($"lessons/jonah/{language}.json", """{ "title": "Jonah", "tasks": [] }""");
        Write("lessons/album/en-gb.json", album);
        Assert.Equal(0, PackNoah().ExitCode);

        Write("lessons/album/es-es.json", album.Replace("Jonah", "Noé").Replace("Noah’s ark", "Jonah"));
        Assert.Contains("album/es-es.json(3): error LESSON: The lesson \"Jonah\" earns the sticker \"Noé\"", Assert.Single(PackNoah().Lines));
        Write("lessons/album/es-es.json", album.Replace("Jonah", "The fish"));
        Assert.Contains("album/es-es.json(3): warning LESSON: The lesson \"Jonah\" earns the sticker \"The fish\"", PackNoah().Lines[0]);

        (int ExitCode, string[] Lines) PackNoah() => Pack("""{ "title": "Noah's ark", "tasks": [] }""");
    }

    [Theory]
    [InlineData("it", "ARK\tArca", "app_texts.it-it.tsv(1): error LESSON: The first row has to be")]
    [InlineData("it", "language_short_id\tgb", "the short code of the language, \"it\"")]
    [InlineData("it", "language_short_id\tit\nARK Arca", "app_texts.it-it.tsv(2): error LESSON: Between the key")]
    [InlineData("it", null, "languages.json(2): error LESSON: There is no \"app_texts.it-it.tsv\"")]
    [InlineData("gb", null, "languages.json(2): error LESSON: Two languages have the short code \"gb\": for \"it-it\" write \"it\"")]
    public void A_language_that_would_show_in_english_is_told(string code, string? table, string mistake)
    {
        newLanguages = $$"""
            { "languages": [{ "name": "en", "locales": [{ "name": "en-gb", "client_short_name": "gb" }] },
              { "name": "{{code}}", "locales": [{ "name": "it-it" }] }] }
            """;
        if (table != null) Write("texts/app_texts.it-it.tsv", table);
        Assert.Contains(mistake, Assert.Single(Pack("""{ "title": "Noah", "tasks": [] }""").Lines));
    }

    [Fact]
    public void A_file_in_another_encoding_is_told()
    {
        Write("lessons/noah/en-gb.json", "");
        var bytes = Encoding.Latin1.GetBytes("{\n \"title\": \"Noé\" }");
        File.WriteAllBytes(Path.Join(folder, "lessons/noah/de-de.json"), bytes);
        var mistakes = new Mistakes();
        Assert.Null(SourceText.Read(Path.Join(folder, "lessons/noah/de-de.json"), mistakes));
        Assert.Equal(1, mistakes.Count);
    }

    [Theory]
    [InlineData(""" "publised": true """, "Nothing reads \"publised\"")]
    [InlineData(""" "price": 60 """, "\"published\": true, or false")]
    [InlineData(""" "price": "sixty" """, "\"price\" has to be a number")]
    [InlineData(""" "max_app_version": "3" """, "\"max_app_version\" is three numbers")]
    [InlineData(""" "published": true """, "is published, but in no group")]
    [InlineData(""" "tags": [] } ], "groups": [{ "lesson_ids": [7, 9] """, "There is no lesson 9")]
    [InlineData(""" "tags": [] } ], "groups": [{ "lesson_ids": [7] }, { "lesson_ids": [7] """, "The lesson 7 has its place already")]
    public void Mistakes_in_the_catalogue_are_told(string key, string mistake)
    {
        catalogue = $$"""
            { "lessons": [{ "number": 7, "folder": "noah", {{key}} }]{{(key.Contains("groups") ? "" : """, "groups": [{ "lesson_ids": [8] }]""")}} }
            """;
        Assert.Contains(Pack("""{ "title": "Noah", "tasks": [] }""").Lines, line => line.Contains("catalogue.json(1)") && line.Contains(mistake));
    }

    [Theory]
    [InlineData("photo.png", SKEncodedImageFormat.Png)]
    [InlineData("photo.jpg", SKEncodedImageFormat.Jpeg)]
    public void A_large_photo_is_scaled_down_to_what_the_game_shows(string name, SKEncodedImageFormat format)
    {
        Directory.CreateDirectory(Path.Join(folder, "lessons/noah"));
        using var photo = new SKBitmap(3000, 1500);
        File.WriteAllBytes(Path.Join(folder, "lessons/noah", name), photo.Encode(format, 90).ToArray());
        Assert.Equal(0, Pack("""
            { "title": "Noah", "tasks": [{ "id": 1, "points": 0, "type": "bubble", "data": { "title": "Look!", "bubble": { "text": "Coo!" }, "image": { "raster": "PHOTO" } } }] }
            """.Replace("PHOTO", name)).ExitCode);
        var pictures = Zip.Read(new DataFolder(Output).ReadBytes("/lessons/images/raster/7/1024/images.zip")!);
        Assert.Equal(new Vec2(1024, 512), Texture.Decode(Assert.Single(pictures).Read()).Size);
    }

    [Theory]
    // How the phone was held, and where the left side of its pixels is then.
    [InlineData(1, 40, 20, 2, 10)]
    [InlineData(3, 40, 20, 37, 10)]
    [InlineData(6, 20, 40, 10, 2)]
    [InlineData(8, 20, 40, 10, 37)]
    public void A_phones_photo_stands_upright(byte held, int width, int height, int x, int y)
    {
        using var photo = new SKBitmap(40, 20);
        photo.Erase(SKColors.White);
        photo.Erase(SKColors.Red, SKRectI.Create(0, 0, 20, 20));
        byte[] note = [0xFF, 0xE1, 0, 34, .. "Exif\0\0II*\0"u8, 8, 0, 0, 0, 1, 0, 0x12, 1, 3, 0, 1, 0, 0, 0, held, 0, 0, 0, 0, 0, 0, 0];
        byte[] file = photo.Encode(SKEncodedImageFormat.Jpeg, 90).ToArray();
        Directory.CreateDirectory(Path.Join(folder, "lessons/noah"));
        File.WriteAllBytes(Path.Join(folder, "lessons/noah/photo.jpg"), [.. file[..2], .. note, .. file[2..]]);
        Pack("""{ "title": "Noah", "image": { "raster": "photo.jpg" }, "tasks": [] }""");
        using var packed = SKBitmap.Decode(Zip.Read(new DataFolder(Output).ReadBytes("/lessons/images/raster/7/1024/images.zip")!).Single().Read());
        Assert.Equal((width, height), (packed.Width, packed.Height));
        Assert.InRange(packed.GetPixel(x, y).Green, 0, 60);
        Assert.InRange(packed.GetPixel(width - 1 - x, height - 1 - y).Green, 200, 255);
    }

    [Fact]
    public void Pictures_that_cannot_be_coloured_or_joined_are_refused()
    {
        var squares = Enumerable.Range(0, 60).Select(i => $"""<path d="M{i % 10 * 10} {i / 10 * 10} h10 v10 h-10 Z" fill="#FF80{i:X2}"/>""");
        Write("lessons/noah/quilt.svg", $"""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 60"><clipPath id="c"><path d="M0 0 H100 V60 H0 Z"/></clipPath>
            <g stroke="#000000" clip-path="url(#c)">{string.Concat(squares)}</g></svg>
            """);
        var (_, lines) = Pack("""
            { "title": "Noah", "tasks": [
              { "id": 1, "points": 0, "type": "colorize_image", "data": { "title": "Paint!", "images": [{ "id": 701, "image": { "raster": "dove-lines.png" } }, { "id": 702, "image": { "raster": "dove-lines.png" } }] } },
              { "id": 2, "points": 0, "type": "colorize_image", "data": { "title": "Paint!", "images": [{ "id": 701, "image": { "raster": "quilt-lines.png" } }, { "id": 702, "image": { "raster": "dove-lines.png" } }] } },
              { "id": 3, "points": 0, "type": "colorize_image", "data": { "title": "Paint!", "images": [{ "id": 71, "image": { "raster": "dove.png" } }] } },
              { "id": 4, "points": 0, "type": "colorize_image", "data": { "title": "Paint!", "view": "draw_by_dots", "images": [{ "id": 1, "image": { "vector": "dove.svg" } }] } },
              { "id": 5, "points": 0, "type": "bubble", "data": { "title": "Look!", "bubble": { "text": "Coo!" }, "image": { "raster": "dove.png" } } }
            ] }
            """);
        string[] expected =
        [
            "quilt.svg(1): error LESSON: As a page to colour it has 60 colours",
            "en-gb.json(3): error LESSON: Task 1 of lesson 7 has a picture 701 too: one painting would replace the other. Give this one a new \"id\", such as 703",
            "en-gb.json(3): error LESSON: Task 1 of lesson 7 has a picture 702 too: one painting would replace the other. Give this one a new \"id\", such as 704",
            "en-gb.json(4): error LESSON: \"dove.png\": To colour a drawing",
            "en-gb.json(5): error LESSON: \"dove.svg\": A drawing with dots needs a group with an id",
        ];
        Assert.All(expected, mistake => Assert.Contains(lines, line => line.StartsWith(mistake)));
        Assert.Equal(expected.Length, lines.Length);
    }

    [Fact]
    public void What_the_game_leaves_out_of_a_drawing_is_told_at_each_build()
    {
        const string lesson = """
            { "title": "Noah", "tasks": [{ "id": 1, "points": 0, "type": "bubble", "data": { "title": "Look!", "bubble": { "text": "Coo!" }, "image": { "raster": "dove.png" } } }] }
            """;
        string drawing = Square.Replace("</svg>", "\n<text>Coo!</text>\n<image/></svg>");
        for (int build = 0; build < 2; build++)
            Assert.Collection(Pack(lesson, drawing).Lines,
                line => Assert.StartsWith("dove.svg(2): error LESSON: The game doesn't show the text in this drawing", line),
                line => Assert.StartsWith("dove.svg(3): error LESSON: The game doesn't show the photo in this drawing", line));
        Assert.Equal(0, Pack(lesson).ExitCode);
    }

    [Theory]
    [InlineData("dove.png", "warning")]
    [InlineData("dove-lines.png", "error")]
    public void A_drawing_whose_shapes_lie_beside_its_page_is_told(string picture, string kind)
    {
        string lesson = $$"""
            { "title": "Noah", "tasks": [{ "id": 1, "points": 0, "type": "bubble", "data": { "title": "Look!", "bubble": { "text": "Coo!" }, "image": { "raster": "{{picture}}" } } }] }
            """;
        string line = Pack(lesson, Square.Replace("0 0 8 4", "80 0 8 4")).Lines[0];
        Assert.StartsWith($"dove.svg(1): {kind} LESSON: The game shows nothing of this drawing", line);
    }

    [Theory]
    [InlineData("#5A3422", "#000000")]
    [InlineData("#7F7F7F", "#000000")]
    [InlineData("#B03330", "#B03330")]
    [InlineData("#4B4A9B", "#4B4A9B")]
    public void On_a_page_to_colour_a_dark_red_is_no_line(string hat, string expected)
    {
        byte[] page = ColouringPage.Draw($"""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40">
              <path d="M10 10 H30 V30 H10 Z" fill="#F3DAB6" stroke="#5A3422" stroke-width="2"/><path d="M10 10 H30 V30 H10 Z" fill="{hat}"/>
            </svg>
            """, 160);
        Assert.Equal(Color.Parse(expected), Texture.Decode(page, keepPixels: true).GetPixel(80, 80));
    }

    [Theory]
    [InlineData("fill='#F3DAB6' stroke='#000' stroke-width='2'")]
    [InlineData("fill='rgb(243.2, 218, 182)' stroke='rgb(90.5,52,34)' stroke-width='2'")]
    [InlineData("style='fill:rgb(243,218,182);fill-opacity:1;stroke:black;stroke-width:2px'")]
    [InlineData("fill='#F3DAB6' stroke='currentColor' stroke-width='2'")]
    [InlineData("fill='#F3DAB6' stroke='currentColor' stroke-width='2' color='#E4574C'", true)]
    [InlineData("fill='#F3DAB6' stroke='none'", true)]
    public void A_page_to_colour_takes_outlines_as_drawing_programs_write_them(string look, bool isEmpty = false)
    {
        string drawing = $"<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 40.4 40.1' stroke='#000'><path d='M10 10 H30 V30 H10 Z' {look}/></svg>";
        if (isEmpty) Assert.Throws<InvalidDataException>(() => ColouringPage.Draw(drawing, 160));
        else
        {
            var page = Texture.Decode(ColouringPage.Draw(drawing, 160), keepPixels: true);
            Assert.Equal((Color.Black, Color.Parse("#F3DAB6")), (page.GetPixel(40, 80), page.GetPixel(80, 80)));
        }
    }

    [Fact]
    public void On_a_page_to_colour_the_glints_in_eyes_are_not_painted_with_a_white_cloud_and_slivers_are_lines()
    {
        var page = Texture.Decode(ColouringPage.Draw("""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1000 1000" width="1000" height="1000">
              <circle cx="300" cy="300" r="200" fill="#FFFFFF" stroke="#5A3422" stroke-width="8"/>
              <circle cx="700" cy="700" r="30" fill="#3B2016"/> <circle cx="705" cy="695" r="3.5" fill="#FFF"/>
              <circle cx="900" cy="700" r="30" fill="#3B2016"/> <circle cx="905" cy="695" r="3.5" fill="#FFF"/>
              <path d="M600 200 h60 v10 h-60 Z" fill="#E4574C" stroke="#5A3422" stroke-width="8"/>
            </svg>
            """, 1000), keepPixels: true);
        Color cloud = page.GetPixel(300, 700), glint = page.GetPixel(705, 305);
        Assert.Equal(glint, page.GetPixel(905, 305));
        Assert.True(glint != cloud && glint != Color.Black);
        Assert.Equal(Color.Black, page.GetPixel(630, 795));
    }

    [Theory]
    [InlineData("clip-path='url(#clip)'")]
    [InlineData("clip-path='url(#saved)'")]
    [InlineData("mask='url(#mask)'")]
    public void A_page_to_colour_keeps_the_lines_inside_a_clip_or_a_mask(string attribute)
    {
        static byte[] Page(string attribute) => ColouringPage.Draw($"""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40">
              <defs><path id="all" d="M0 0 H40 V40 H0 Z"/></defs>
              <clipPath id="clip"><path d="M0 0 H40 V40 H0 Z"/></clipPath>
              <clipPath id="saved"><use href="#all"/></clipPath>
              <mask id="mask"><use href="#all" fill="#FFF"/></mask>
              <g {attribute}><path d="M10 10 H30 V30 H10 Z" fill="#E4574C" stroke="#5A3422" stroke-width="2"/></g>
            </svg>
            """, 160);
        Assert.Equal(Page(""), Page(attribute));
    }

    [Fact]
    public void Verse_numbers_are_not_read_aloud()
    {
        Assert.Equal(RecordingOf("He went.\\nShe came. They sang."), RecordingOf("9 He went.\\n10 She came. 11 They sang."));

        string RecordingOf(string verses)
        {
            var lesson = Json.Parse($$"""{ "voice": true, "bible": { "bible_texts": [{ "versions": { "KJV": "{{verses}}" } }] } }""");
            Write("lessons/noah/en-gb.json", lesson.ToString());
            var source = new LessonSource(Path.Join(folder, "lessons/noah/en-gb.json"), lesson, new([], 1024, new("", new())), new(), folder);
            source.Expand();
            return Assert.Single(source.Recordings).Name;
        }
    }

    [Fact]
    public void A_story_takes_its_times_from_the_recording_and_its_mistakes_are_told_with_their_line()
    {
        const string lesson = """
            { "title": "Noah", "tasks": [{ "id": 1, "points": 0, "type": "animated_story", "data": { "title": "Noah", "story": {
              "canvas": "dove",
              "actors": { "dove": { "picture": "dove", "at": [4, 4], "height": 2 } },
              "scenes": [
                { "say": "Look!", "do": { "dove": { "does": "hop", "on": "look" } } },
                { "say": "A dove.", "see": "dove", "stop": true }
              ]
            } } }] }
            """;
        Assert.Contains(Pack(lesson).Lines, line => line.StartsWith("en-gb.json(4): error LESSON: A text is not spoken yet"));
        var source = new LessonSource(Path.Join(folder, "lessons/noah/en-gb.json"), Json.Parse(lesson), new([], 1024, new("", new())), new(), folder);
        source.Expand();
        string recording = "lessons/noah/voice/" + Assert.Single(source.Recordings).Name;
        Write(recording, "sound");
        Write(Path.ChangeExtension(recording, ".json"), """[[["Look", 0.2, 0.6]], [["A", 2.1, 2.2], ["dove", 2.2, 2.7]]]""");

        var (_, lines) = Pack(lesson.Replace("hop", "juggle").Replace("\"look\"", "\"see\"").Replace("\"see\": \"dove\"", "\"zoom\": 2"));
        Assert.Equal(["(5): error LESSON: \"see\" is not", "(5): error LESSON: \"dove\" can't", "(6): warning LESSON: Nothing re"],
            lines.Select(line => line[10..41]));
        Assert.Contains("(6): warning LESSON: Before a cut", Moved("\"see\": \"dove\"", """ "cut": true, "do": { "dove": { "at": [1, 1], "after": -0.4 } } """));
        Assert.Contains("(5): error LESSON: \"seconds\" tells", Moved("\"on\": \"look\"", "\"seconds\": -2"));
        // What would begin before the story begins with it.
        Assert.Equal(0, Pack(lesson.Replace("\"on\": \"look\"", "\"keeps\": \"float\", \"after\": -1")).ExitCode);

        string Moved(string from, string to) => Pack(lesson.Replace(from, to)).Lines[0];
        Assert.Contains("(3): error LESSON: \"dove\" never comes onto the canvas", Moved("[4, 4]", "[11, 4]"));
        Assert.Contains("(6): warning LESSON: This \"to\" brings \"dove\" to [40, 4], far outside",
            Moved("\"see\": \"dove\"", """ "do": { "dove": { "to": [40, 4] } } """));
        Assert.Contains("(6): warning LESSON: The middle of this view", Moved("\"see\": \"dove\"", "\"see\": [9, 1, 2]"));

        Write("lessons/selected.svg", Square);
        string map = lesson.Replace("\"story\"", "\"view\": \"map\", \"story\"").Replace("\"see\": \"dove\"", "\"see\": [1, 1, 2]");
        var hidden = Assert.Single(Pack(map.Replace("\"at\": [4, 4]", "\"at\": [8, 4], \"answer\": \"right\"")).Lines);
        Assert.Contains("(3): error LESSON: \"dove\" is a right answer, but an upright screen", hidden);

        Assert.Equal(0, Pack(lesson).ExitCode);
        var data = Json.Parse(new DataFolder(Output).ReadText("/lessons/json/en-gb/lesson-7.json")!)["tasks"][0]["data"];
        // The stop comes right after the last word: until then a map takes no answer.
        Assert.Equal([(0, 0.95f, false), (2, 3.05f, true)], data["frames"].Items.Select(frame =>
            (frame["start"]["timestamp"].AsFloat(), frame["end"]["timestamp"].AsFloat(), frame["pause_at_end"].AsBool())));
        Assert.Equal(3, data["vo_timestamps"].Count);

        // Somebody recorded it anew: the times of the synthetic voice don't fit any more.
        string times = Path.ChangeExtension(Path.Join(folder, recording), ".json"), hash = Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes(times))[..8]);
        Write("lessons/spoken.txt", $"{hash} {Path.GetFileName(times)}\n");
        source = new(source.File, Json.Parse(lesson), new([], 1024, new("", new())), new(), folder);
        source.Expand();
        Assert.NotEqual(0.2f, Assert.Single(source.Recordings).Times[0][0][1].AsFloat());
    }

    [Fact]
    public void A_second_language_brings_its_own_story_and_needs_no_voice()
    {
        const string story = """
            { "title": "Noah", "tasks": [{ "id": 1, "points": 0, "type": "animated_story", "data": { "title": "Noah", "story": {
              "canvas": "dove", "actors": { "dove": { "picture": "dove", "at": [4, 4], "height": 2 } }, "scenes": [SCENES]
            } } }] }
            """;
        Write("lessons/noah/es-es.json", story.Replace("SCENES",
            """{ "say": "¡Mira, una paloma!", "do": { "dove": { "does": "hop", "on": "paloma" } } }, { "say": "Ya vuelve a casa, al arca." }"""));
        string english = story.Replace("SCENES", """{ "say": "Look!", "do": { "dove": { "does": "appear", "on": "look" } } }""");
        newLanguages = """{ "languages": [{ "name": "en", "locales": [{ "name": "en-gb", "client_short_name": "gb" }] }] }""";
        Assert.Contains("es-es.json(1): warning LESSON: There is no language \"es-es\"", Pack(english).Lines[0]);

        newLanguages = null;
        Assert.StartsWith("en-gb.json(2): error LESSON: A text is not spoken yet", Assert.Single(Pack(english).Lines));
        var source = new LessonSource(Path.Join(folder, "lessons/noah/en-gb.json"), Json.Parse(english), new([], 1024, new("", new())), new(), folder);
        source.Expand();
        string recording = "lessons/noah/voice/" + Assert.Single(source.Recordings).Name;
        Write(recording, "sound");
        Write(Path.ChangeExtension(recording, ".json"), """[[["Look", 0.2, 0.6]]]""");

        var (exitCode, lines) = Pack(english);
        Assert.Equal(0, exitCode);
        Assert.Contains(lines, line => line.StartsWith("1 texts stay silent") && line.Contains("noah/voice/mira-una-paloma-"));
        var output = new DataFolder(Output);
        var pictures = Zip.Read(output.ReadBytes("/lessons/images/raster/7/1024/images.zip")!).ToDictionary(file => Path.GetFileName(file.Path));
        var (gb, es) = (Story("en-gb"), Story("es-es"));
        Assert.Equal((1, 2), (gb["frames"].Count, es["frames"].Count));
        Assert.True(gb["audio"].Has("voiceover") && !es["audio"].Has("voiceover"));
        Assert.NotEqual(Movements(gb), Movements(es));
        float end = es["vo_timestamps"][es["vo_timestamps"].Count - 1]["end_time"].AsFloat();
        Assert.InRange(end, 4, 7);

        Json Story(string language) => Json.Parse(output.ReadText($"/lessons/json/{language}/lesson-7.json")!)["tasks"][0]["data"];
        string Movements(Json data) => Encoding.UTF8.GetString(pictures[data["images"][1]["image"]["skel"]["json"].AsText()].Read());
    }

    [Fact]
    public void A_translation_has_the_ids_tags_and_points_of_the_english_lesson()
    {
        string english = """
            { "title": "Noah", "tasks": [
              { "id": 1, "tags": ["level-0", "level-1"], QUIZ },
              { "id": 2, QUIZ },
              { "id": 3, QUIZ }
            ] }
            """.Replace("QUIZ", """
            "points": 1, "type": "choose_answers", "data": { "title": "Who?", "choice": "single", "answers": [{ "id": 1, "text": "Noah", "is_correct": true }, { "id": 2, "text": "Jonah" }] }
            """.Trim());
        Write("lessons/noah/es-es.json", english.Replace(", \"level-1\"", "").Replace("\"id\": 2, \"points\": 1", "\"id\": 2, \"points\": 2")
            .Replace("\"id\": 3", "\"id\": 4")
            .Replace("\"tasks\"", """ "bible": { "default_version": "RV", "key_verses": [{ "id": 1, "versions": { "RV": "Así lo hizo Noé." } }] }, "tasks" """));
        const string both = "Look which one is right, and write it in both";
        Assert.Equal([
            "es-es.json(1): warning LESSON: A translation has the same verses: \"key_verses\" and \"bible_texts\" hold 1 here, and 0 in en-gb.json(1)",
            "es-es.json(2): error LESSON: Task 1 has \"tags\": [\"level-0\"] here, and \"tags\": [\"level-0\",\"level-1\"] in en-gb.json(2). " + both,
            "es-es.json(3): error LESSON: Task 2 has \"points\": 2 here, and \"points\": 1 in en-gb.json(3). " + both,
            "es-es.json(4): error LESSON: This task has the id 4 here, and 3 in en-gb.json(4). " + both,
        ], Pack(english).Lines);
        // The translation isn't blamed for a mistake in the English lesson.
        Assert.Equal("en-gb.json(3): error LESSON: The task needs \"points\": how many stars it gives, 0 for none",
            Assert.Single(Pack(english.Replace("\"id\": 2, \"points\": 1,", "\"id\": 2,")).Lines));
    }

    [Fact]
    public void A_translated_offer_keeps_the_keys_of_its_texts_and_what_is_not_to_be_spoken_needs_no_voice()
    {
        const string offer = """
            { "title": "Noah", "tasks": [{ "id": 1, "points": 0, "type": "animated_story", "additional_data": { "type": "notify_scene" },
              "data": { "title": "Remind", "keyed": { "texts": { "TITLE": "Noah" }, "spoken": { "TITLE": false } } } },
              { "id": 2, "points": 0, "type": "fill_blanks", "data": { "title": "Read!", "view": "text_reader", "text": "Look!\n[DOVE]",
                "images": [{ "id": 1, "key": "DOVE", "image": { "raster": "dove.png" } }] } }] }
            """;
        // The key of a picture may be translated, together with the text that names it.
        Write("lessons/noah/es-es.json", offer.Replace("\"TITLE\": \"", "\"TITULO\": \"").Replace("DOVE", "PALOMA"));
        Assert.Contains("Write \"TITLE\" in place of \"TITULO\"", Assert.Single(Pack(offer).Lines));
        Assert.Contains("Write \"THANKS\" or \"TITLE\" in place of \"TITULO\"",
            Assert.Single(Pack(offer.Replace("\"texts\": {", "\"texts\": { \"THANKS\": \"Thank you!\",")).Lines));
    }

    [Fact]
    public void An_audio_story_that_nobody_has_read_aloud_in_a_language_is_told()
    {
        string lesson = $$"""{ "tasks": [{ "id": 1, {{Card}} "sound_mp3": "a.mp3" {{OfStories}} }] }""";
        Write("lessons/noah/es-es.json", lesson.Replace("a.mp3", "say: Noé"));
        Assert.Contains(Pack(lesson).Lines, line => line.StartsWith("es-es.json(1): warning") && line.Contains("until somebody has read the story"));
    }

    /// <summary>For some languages the game decides which translation of the Bible it looks for.</summary>
    [Theory]
    [InlineData("RST", "", 0)]
    [InlineData("RST", """ "default_version": "RST", """, 0)]
    [InlineData("SYN", """ "default_version": "SYN", """, 1)]
    public void A_russian_lesson_has_its_verses_under_the_name_that_the_game_looks_for(string written, string version, int exitCode)
    {
        newLanguages = """
            { "languages": [{ "name": "en", "locales": [{ "name": "en-gb", "client_short_name": "gb" }] }, { "name": "ru", "locales": [{ "name": "ru-ru" }] }] }
            """;
        Write("texts/app_texts.ru-ru.tsv", "language_short_id\tru");
        const string lesson = """{ "title": "Noah", "bible": { VERSION "key_verses": [{ "id": 1, "versions": { "NAME": "…" } }] }, "tasks": [] }""";
        Write("lessons/noah/ru-ru.json", lesson.Replace("VERSION", version).Replace("NAME", written));
        var (code, lines) = Pack(lesson.Replace("VERSION", """ "default_version": "KJV", """).Replace("NAME", "KJV"));
        Assert.Equal(exitCode, code);
        if (exitCode > 0) Assert.EndsWith("under the name \"RST\": write \"versions\": { \"RST\": \"…\" }", Assert.Single(lines));
    }

    [Fact]
    public void A_lesson_that_the_game_would_not_find_is_told()
    {
        const string lesson = """{ "title": "Noah", "tasks": [] }""";
        Write("lessons/noah/es-es.json.txt", lesson);
        Write("lessons/noah/en-gb.json.bak", lesson);
        Assert.StartsWith("es-es.json.txt(1): warning LESSON: The game doesn't read this file", Pack(lesson).Lines[0]);
        File.Delete(Path.Join(folder, "lessons/noah/es-es.json.txt"));
        Write("lessons/noah/es-es.JSON", lesson);
        Assert.Contains("call it \"es-es.json\"", Pack(lesson).Lines[0]);
        File.Delete(Path.Join(folder, "lessons/noah/es-es.JSON"));
        catalogue = catalogue.Replace("}]", """}, { "number": 8, "folder": "jonah", "published": true }]""");
        Directory.CreateDirectory(Path.Join(folder, "lessons/jonah"));
        Assert.Contains("catalogue.json(1): error LESSON: There is no lesson in \"jonah\"", Assert.Single(Pack(lesson).Lines));
    }

    [Fact]
    public void Each_language_has_the_groups_of_its_lessons_and_the_partner_edition_is_in_english()
    {
        const string lesson = """{ "title": "Noah", "tasks": [] }""";
        catalogue = """
            {
              "groups": [{ "name": "first", "lesson_ids": [7] }, { "name": "brave", "lesson_ids": [8] }],
              "lessons": [{ "number": 7, "folder": "noah", "published": true, "bible_refs": ["Genesis 6"] }, { "number": 8, "folder": "jonah", "published": true }]
            }
            """;
        Write("lessons/noah/es-es.json", lesson);
        Write("lessons/jonah/en-gb.json", lesson);
        Write("lessons/jonah/icon.svg", Square);
        Assert.Contains("es-es.json(1): error LESSON: Write the passages of the lesson", Assert.Single(Pack(lesson).Lines));
        Write("lessons/noah/es-es.json", """{ "title": "Noé", "bible_refs": ["Génesis 6"], "tasks": [] }""");
        Assert.Equal(0, Pack(lesson).ExitCode);
        var output = new DataFolder(Output);
        Assert.Equal(["first", "brave"], Groups("en-gb"));
        Assert.Equal(["first"], Groups("es-es"));
        Assert.Equal(("Genesis 6", "Génesis 6"), (Passage("en-gb"), Passage("es-es")));
        Assert.Equal((true, 1), (Languages("/api/v6") > 1, Languages("/api/vornelia/v6")));
        Assert.Equal(["/api/vornelia/v6/lessons/en-gb/level1.json"], output.List("/api/vornelia/v6/lessons"));

        string Passage(string language) => Catalogue(language)["lessons"][0]["bible_refs"][0].AsText();
        Json Catalogue(string language) => Json.Parse(output.ReadText($"/api/v6/lessons/{language}/level1.json")!);
        string[] Groups(string language) =>
            [.. Catalogue(language)["tags"].Items.Select(group => group["name"].AsText())];
        int Languages(string edition) => Json.Parse(output.ReadText(edition + "/languages.json")!)["languages"].Count;
    }

    [Fact]
    public void A_folder_with_other_things_is_left_alone()
    {
        Write("out/letter.txt", "Dear Anna");
        Assert.Equal(1, Pack("""{ "title": "Noah", "tasks": [] }""").ExitCode);
        Assert.Equal(["letter.txt"], Directory.GetFiles(Output).Select(file => Path.GetFileName(file)));
    }

    [Theory]
    [InlineData("{\n  \"title\": \"Noah\"\n  \"tasks\": []\n}", "(3): error LESSON: There has to be a comma at the end of line 2")]
    [InlineData("{ \"tasks\": [1 2] }", "a comma or a colon before 2")]
    [InlineData("{ “title”: \"Noah\" }", "Write straight quotes")]
    [InlineData("{ \"title\": \"The \"big\" ark\" }", "there is one inside a text")]
    [InlineData("{ \"title\": \"Noah\", }", "a comma too much before this }")]
    [InlineData("{ \"title\": \"Noah\",, \"tasks\": [] }", "a comma too much here")]
    [InlineData("{ \"tasks\": [{ \"id\": 1, { \"id\": 2 }] }", "A } is missing before this {")]
    [InlineData("{ \"tasks\": [", "The end is missing")]
    [InlineData("[{ \"id\": 1 }]", "has to stand in braces")]
    [InlineData("{ \"title\": The ark }", "A text needs quotes: \"The\"")]
    [InlineData("{ \"published\": True }", "small letters")]
    [InlineData("{ \"wait\": 0,4 }", "Write 0.4, with a point")]
    [InlineData("{\n  \"title\": \"Noah\",\n  \"title\": \"Noah\",\n  \"tasks\": []\n}", "(3)")]
    [InlineData("{\n  \"title\": \"No\nah\",\n  \"subtitel\": \"Noah\",\n  \"tasks\": []\n}", "(4)")]
    public void A_broken_file_is_told_too(string lesson, string place) => Assert.Contains(place, Assert.Single(Pack(lesson).Lines));
}
