namespace Quendrix.Models.Tasks;

/// <summary>The hints that a task offers, and what they cost.</summary>
public partial class Task
{
    public string[] textHints = [];
    public List<HintsPanel.HintProp> hintsProp = [];
    /// <summary>The hint that is shown first, and perhaps at once.</summary>
    public string simpleTextHint = "";
    public bool isForceShowHintOnStart, isBibleHintPanel;

    /// <summary>The hand can be bought, and shows a step of the solution.</summary>
    protected virtual bool HasHand => !isAnimatedStory;

    /// <summary>The first letters of all words can be bought for a while.</summary>
    protected virtual bool HasFirstLetterHint => false;

    void ReadHints(Json data)
    {
        textHints = data["hints"].Each(hint => hint.AsPrepared());
        if (data["hint_properties"].IsArray)
        {
            ReadHintProperties(data["hint_properties"].Items);
            NameFirstOfTwoTexts();
        }
        else if (textHints is [not "", ..])
        {
            simpleTextHint = textHints[0];
            hintsProp.Add(new() { text = textHints[0] });
        }
        if (lesson.bibleTexts != null && !isBibleHintPanel && !forceDisableBiblePanel && !lesson.isSystem)
        {
            hintsProp.Add(new() { name = HintsPanel.HintButtonName.BibleHint });
            isBibleHintPanel = true;
        }

        if (HasFirstLetterHint)
            hintsProp.Add(new()
            {
                name = HintsPanel.HintButtonName.FirstLetter,
                score = AtLevel(Features.firstLetterHintCost, 10),
                timer = AtLevel(Features.firstLetterHintTime, 5),
            });
        if (HasHand)
            hintsProp.Add(new() { name = HintsPanel.HintButtonName.HelpHand, score = AtLevel(Features.handHintCost, 20) });
    }

    /// <summary>
    /// The first text marked "show_on_start" comes by itself, each time; without one the last marked "default" comes once, and without that the
    /// last that is no Bible text.
    /// </summary>
    void ReadHintProperties(IReadOnlyList<Json> properties)
    {
        bool hasDefault = false;
        for (int i = 0; i < properties.Count; i++)
        {
            var o = properties[i];
            var hint = new HintsPanel.HintProp { text = i < textHints.Length ? textHints[i] : "", score = o["price"].AsInt() };
            hintsProp.Add(hint);

            bool isBible = o["bible_text"].AsBool() && QuendrixController.enableBibleHints, isDefault = o["default"].AsBool();
            bool comesEachTime = o["show_on_start"].AsBool();
            if (hint.text != "" && !isForceShowHintOnStart && (comesEachTime || isDefault || !hasDefault && !isBible))
                (simpleTextHint, isForceShowHintOnStart) = (hint.text, comesEachTime);
            hasDefault |= isDefault;

            if (isBible)
            {
                isBibleHintPanel = true;
                hint.name = HintsPanel.HintButtonName.BibleHint;
                hint.bibleReference = o["bible_reference"].AsText();
                if (hint.bibleReference != "") hint.text += "\n{" + hint.bibleReference + "}";
            }
            hint.voStart = o["vo_start"].AsFloat();
            hint.voEnd = o["vo_end"].AsFloat();
        }
    }

    void NameFirstOfTwoTexts()
    {
        if (hintsProp.FindAll(hint => hint is { name: HintsPanel.HintButtonName.HelpText, score: 0 }) is [var first, _, ..]) first.isHowTo = true;
    }

    /// <summary>The value of the child's level; the highest levels share the last one.</summary>
    static int AtLevel(int[]? values, int withoutValues) =>
        values is { Length: > 0 } ? values[Math.Clamp(Settings.LevelOfDifficulty, 0, values.Length - 1)] : withoutValues;
}
