using Quendrix.Models.Tasks;

namespace Quendrix.Packing;

/// <summary>What keeps a task of matching, of classifying or of the snake from being played.</summary>
sealed partial class LessonCheck
{
    static string? SortingMistake(Task task) => task switch
    {
        TaskMatch match when match.matchItems.DistinctBy(item => item.id).Count() < match.matchItems.Length => "Each item needs an \"id\" of its own",
        TaskMatch { view: "" or "default" } match
            when match.matchItems is [] || match.matchItems.Any(item => item.part1Text == "" || item.part2Text + item.part2ImagePath == "") =>
            "Without a \"view\" each item needs a \"part1\" with a \"text\" in quotes, and a \"part2\" with an \"image\" or a \"text\"",
        TaskMatch { view: not ("images" or "puzzle") } match when SameTwice(match) is { } text =>
            $"\"{text}\" stands at two places, but each sticker is right at one only. Write another \"text\" in one \"part1\""
            + (match.view == "stickers" ? ", or the same \"text\" in the \"part2\" of both" : ""),
        TaskMatch { view: not "puzzle" } match
            when match.matchItems.GroupBy(LookOf).Any(same => same.Key != "" && same.Any(item => item.part1Text != "") && !AreAlike(match, same)) =>
            "Two stickers look the same, but each is right at one place only. Give one of them another \"image\""
            + (match.view is "stickers" or "images" ? ", or both the same \"text\" in \"part2\"" : "; where they have none, another \"text\""),
        _ when ThingsToSort(task).GroupBy(thing => thing).Any(same => same.Count() > 1) =>
            "Two of the things to sort look the same, but only one order is right. Write another \"text\" or \"image\" for one of them",
        TaskMatch { view: "stickers" or "images" or "puzzle" } match => StickerMistake(match),
        TaskClassify classify => GroupMistake(classify),
        TaskChooseAnswers { view: TaskChooseAnswers.View.Snake } snake => SnakeMistake(snake),
        _ => null,
    };

    /// <summary>What a child sees and hears of each.</summary>
    static IEnumerable<(string Text, string Media)> ThingsToSort(Task task) => task switch
    {
        TaskSort sort => sort.answers.Zip(sort.imagesPath),
        TaskChooseAnswers { view: TaskChooseAnswers.View.Sort } quiz =>
            quiz.answers.Select(answer =>
                (answer.text, string.Concat([.. answer.imagePaths, answer.bgImagePath, answer.itemBgColor, answer.imageSoundPath]))),
        _ => [],
    };

    static string? SameTwice(TaskMatch task) => task.matchItems.Where(item => item.part1Text != "").GroupBy(item => item.part1Text)
        .FirstOrDefault(same => !AreAlike(task, same))?.Key;

    static string LookOf(MatchItem item) => item.part2ImagePath != "" ? item.part2ImagePath : item.part2Text;

    /// <summary>Whether it doesn't matter which of them lies where. Stickers with one text can stand in for each other.</summary>
    static bool AreAlike(TaskMatch task, IEnumerable<MatchItem> items) => items.Count() == 1
        || task.view is "stickers" or "images" && items.First().part2Text is not "" and var text && items.All(item => item.part2Text == text);

    static string? StickerMistake(TaskMatch task)
    {
        var items = task.matchItems;
        if (task.AnswerStarsCount == 0) return "No item has a place: give \"part1\" a \"text\"";
        if (items.Any(item => item.part2ImagePath == "")) return "Each \"part2\" needs an \"image\"";
        if (task.view == "images" && items.Any(item => item.part1Text == "" || item.part1ImagePath == ""))
            return "Each \"part1\" needs a \"text\" and an \"image\"";
        var labels = items.Select(item => item.part2Text).Where(label => label != "").ToArray();
        return task.view == "puzzle" && labels.Distinct().Count() < labels.Length ? "Two pieces have the same \"text\" in \"part2\"" : null;
    }

    static string? GroupMistake(TaskClassify task)
    {
        var groups = task.itemGroups;
        int rows = task.areas.FirstOrDefault(area => area.name == "work") is { itemsGridRows: > 0 } work ? work.itemsGridRows : task.rows;
        if (rows * task.cols == 0) return "The \"layout\" is \"1\", \"2we\" (side by side), \"2ns\" (one above the other), \"3\" or \"4\"";
        if (rows * task.cols != groups.Length) return $"The \"layout\" has {rows * task.cols} cells for {groups.Length} groups";
        if (groups.All(group => group.items is [])) return "No group has \"items\"";
        if (task.view != TaskClassify.View.Smileys)
            return groups.Any(group => group.items.Any(item => item.text + item.imagePath == ""))
                ? "An item has neither \"text\" nor \"image\"" : null;
        if (groups.Length > 1 && groups.Length % 2 == 1) return "Smileys need one group or an even number of them";
        if (groups.Any(group => group.items.Length != 1)) return "With smileys each group has one item";
        if (groups.All(group => group.storySkel is null)) return "No group has a \"skel\" in its \"image\"";
        return task.animGroups is [] ? "Smileys need \"animation_onclick\" for the regions of their figure" : null;
    }

    static string? SnakeMistake(TaskChooseAnswers task) =>
        task.alphabet == "" ? "The snake needs an \"alphabet\""
        : task.answers is [] || task.answers.Any(answer => answer.text.Trim() is var word && (word == "" || word.Contains(' ')))
            ? "Each of the snake's \"answers\" is one word"
            : null;
}
