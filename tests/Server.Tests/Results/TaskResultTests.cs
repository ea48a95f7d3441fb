/*
 * Checks that task results survive being stored. ReadResult wraps a result in a task's JSON and
 * reads it into the object that TaskResultTypes.Create gives for the type and view; Written turns
 * the fields back into text, which the first test compares with the input. The other tests take up
 * single rules: which class serves a type, where the common keys come from, and how a new match
 * replaces older ones.
 */
namespace Quendrix.Tests;

public class TaskResultTests : LessonTest
{
    static TaskResult ReadResult(string type, string result, string view = "")
    {
        var read = TaskResultTypes.Create(type, view);
        // The result goes in unquoted, so it has to be valid JSON by itself.
        read.UpdateFromJson($$"""{"task_id":4,"type":"{{type}}","status":2,"result":{{result}}}""");
        return read;
    }

    /// <summary>What the fields give, without the text that they were read from.</summary>
    static string Written(TaskResult result)
    {
        // This changes the caller's object. ToJsonNode is left with only the fields to write from,
        // so a key that wasn't read shows up as a difference.
        result.originalJsonString = null;
        return result.ToJsonNode()["result"].ToString();
    }

    /// <summary>
    /// The texts are compared character by character, so key order, number format and absent keys
    /// count: the second choose_answers row has no play_time and must not gain one.
    /// </summary>
    [Theory]
    [InlineData("animated_story", """{"selections":"12,15,","resultStrs":["ARK"]}""")]
    [InlineData("map", """{"selections":null,"resultStrs":[]}""")]
    [InlineData("choose_answers", """{"answer_ids":[3,-4],"play_time":1.5,"play_audio_path":"a.mp3","answers_str":"1:0;"}""")]
    [InlineData("choose_answers", """{"answer_ids":[],"answers_str":null}""")]
    [InlineData("classify", """{"answers":["cat|dog|","",null]}""")]
    [InlineData("colorize_image", """{"images":[{"id":2,"formats":{"colors":"AAAA","png":"UE5H"}}],"paints":"FF0000;"}""")]
    [InlineData("crossword", """{"words":[{"id":1,"word":"N AH"}]}""")]
    [InlineData("dummy", """{"last_reward":20}""")]
    [InlineData("fill_blanks", """{"fills":["ark",""],"rewards":[3,2],"scroll_pos":-12.5}""")]
    [InlineData("find_words", """{"selections":"0,3;4,9"}""")]
    [InlineData("first_letter", """{"words":["A_K"]}""")]
    [InlineData("image", """{"text":null}""")]
    [InlineData("input_text", """{"text":"\"Thanks\"\n"}""")]
    [InlineData("mark_words", """{"sel_count":1,"selects":[true,false],"selectsColors":["FF0000FF","00000000"]}""")]
    [InlineData("match", """{"matches":[{"part1_id":1,"part1_name":"a","part2_id":2,"part2_name":"b"}]}""")]
    [InlineData("memorize_key_verse", """{"text":"God is ____","selected":"l","additional_points":0}""")]
    [InlineData("mini_game", """
        {"res_friends":"1;","res_player":"k","res_angel":"","res_health":3,"res_scores":9,"res_player_xpos":12,"res_player_ypos":-3,"res_music":"m"}
        """)]
    [InlineData("sort", """{"answers":[2,0,1]}""")]
    [InlineData("unjumble", """{"str_verse":"{God} is","task_view":1,"words":["is",""]}""")]
    [InlineData("unjumble", """{"task_view":3,"word_groups":"a b |c |"}""")]
    [InlineData("find_words", """
        {"messages":[{"id":"a","text":"Hi","date":"8DC0FF","in":true,"mod":1,"type":3,"media_path":"p.png"},{"id":"b","text":"Hello"}]}
        """, "chat")]
    public void A_stored_result_is_written_back_as_it_was(string type, string result, string view = "") =>
        Assert.Equal(result, Written(ReadResult(type, result, view)));

    [Fact]
    public void Sorting_and_maps_are_read_as_the_classes_that_their_screens_use()
    {
        // Here sort is read from answer_ids, while its row above has answers, so both keys have to
        // work. With exactMatch false a derived class passes, too.
        Assert.Equal([2, 0, 1],
            Assert.IsType<TaskChooseAnswersResult>(ReadResult("sort", """{"answer_ids":[2,0,1]}"""), exactMatch: false).answerIds!);
        Assert.Equal("7,", Assert.IsType<TaskAnimatedStoryResult>(ReadResult("map", """{"selections":"7,"}"""), exactMatch: false).selections);
    }

    [Fact]
    public void The_common_keys_come_from_the_task_and_values_of_another_kind_are_ignored()
    {
        var result = new TaskResult { lesson = Read("""{"tasks":[{"id":4,"type":"key_phrase","version":"2.1.0","data":{}}]}""") };
        // This text names no type or version, so both must come from the lesson's task with id 4.
        // The status is a string instead of a number, and stays 0.
        result.UpdateFromJson("""{"task_id":4,"status":"2","a_score":-5,"sel_answer":3,"correct_answer":1,"task_json_hash":"h"}""");
        // Trim applies to the second literal only: a raw string can't begin with a quote, so that
        // one starts with a space that has to go.
        Assert.Equal("""{"task_id":4,"type":"key_phrase","view_type":"","status":0,"a_score":-5,"result":{},"sel_answer":3,"correct_answer":3,"""
            + """ "task_json_hash":"h","task_version":"2.1.0"}""".Trim(), result.ToJson());
    }

    [Fact]
    public void A_new_match_takes_both_of_its_parts_from_older_ones()
    {
        var result = new TaskMatchResult(1);
        result.AddMatch(1, "a", 10, "x");
        result.AddMatch(2, "b", 20, "y");
        // Part 1 leaves 10, and part 20 leaves 2. Both are then without a partner, which the
        // checks report as -1.
        result.AddMatch(1, "a", 20, "y");
        Assert.Equal((20, -1, -1), (result.CheckForPart1(1), result.CheckForPart1(2), result.CheckForPart2(10)));
    }
}
