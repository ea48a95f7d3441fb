using static Quendrix.ToggleS;

namespace Quendrix.TaskScripts;

/// <summary>Statements with a switch each: the child sets the true ones to "yes" and the others to "no".</summary>
public sealed class TaskChooseAnswersToggleScript : TaskChooseAnswersScript
{
    const string HandScript = "pause(0.2);move1(1.0);down(0.0);move2(0.2);up(0.5);move3(0.2);";
    const float WidestRow = 820, IconSide = 128, LowestRow = 122, RoomyRow = 170, LabelHeight = 32, LargeFont = 34, WideFont = 45, JudgeDelay = 0.2f;

    /// <summary>Of a wide screen.</summary>
    const float WideShare = 0.68f;

    static readonly Vec2 switchSize = new(124, 60), usualGap = new(5, 5);
    static readonly QuendrixColors[] usualColors = [QuendrixColors.Blue, QuendrixColors.Red, QuendrixColors.ColdGray, QuendrixColors.ShadeWhite];

    string toggleTextOn = "YES", toggleTextOff = "NO", toggleTextUnknown = "?";
    readonly List<(ToggleS Switch, IQenText Label, AnswerPlate Plate)> rows = [];
    Sequence? onToggling;

    protected override void SetOnStart()
    {
        if (task.toggleControlData.texts is not { Length: > 1 } texts) return;
        toggleTextOn = texts[0] != "" ? texts[0] : Localization.Translate("YES");
        toggleTextOff = texts[1] != "" ? texts[1] : Localization.Translate("NO");
        if (texts is [_, _, .., not ""]) toggleTextUnknown = texts[^1];
    }

    protected override SceneObject GetAreaTemplates() => ItemSize(new(200, 100));

    protected override void SetAreasGridProperty(out Vec2 areaPadding, out Vec2 areaSpacing, out Color areasColor) =>
        (areaPadding, areaSpacing, areasColor) = (Or(itemsPadding, usualGap), Or(itemsSpacing, usualGap), Color.Clear);

    protected override void CreateAnswersButtons(SceneObject? prefObj, SceneObject parentArea, Picture?[] textures, Picture?[]? bgTextures)
    {
        LimitWorkArea(new(Math.Max(WidestRow, WideShare * ScreenWidth), 0));
        base.CreateAnswersButtons(prefObj, parentArea, textures, bgTextures);
    }

    protected override float SetItemsToAreas(SceneObject? prefObj, Picture?[] textures, Color[] areasColors, string[] texts, bool isBgTextures)
    {
        float top = -padding, lowest = Math.Clamp((parentSize.Y - padding) / answers.Count - padding, LowestRow, RoomyRow);
        EnlargeShortTexts(textures, lowest);
        foreach (var (i, cell) in answerObjects.Index())
        {
            float height = CreateRow(i, cell, textures[i], lowest);
            cell.LocalPosition = cell.LocalPosition.WithY(top - height / 2);
            top -= height + padding;
        }
        foreach (var cell in answerObjects) cell.LocalPosition -= new Vec3(0, Math.Max(0, parentSize.Y + top) / 2);
        return -top;
    }

    /// <summary>The statements get a larger font when no row has to grow for it.</summary>
    void EnlargeShortTexts(Picture?[] pictures, float rowHeight)
    {
        IQenText[] texts = [.. answerObjects.Select(cell => cell.GetBelow<IQenText>()!)];
        foreach (var (i, text) in texts.Index())
        {
            var (_, left, right) = Columns(answerObjects[i], pictures[i]);
            text.TextContainerSize = new(right - left, 0);
        }
        float[] sizes = [.. ScreenWidth > ScreenHeight ? [WideFont, LargeFont] : (float[])[LargeFont], texts[0].fontSize];
        foreach (float size in sizes)
        {
            Array.ForEach(texts, text => text.FontSize(size));
            if (texts.All(text => text.preferredHeight + 3 * padding <= rowHeight)) return;
        }
    }

    /// <summary>The side of a row's picture, and the edges of its text.</summary>
    static (float Icon, float Left, float Right) Columns(SceneObject cell, Picture? picture)
    {
        float width = TaskUtils.GetAreaSize(cell).X, icon = picture ? Math.Min(IconSide, width / 5) : 0;
        return (icon, 2 * padding + icon - width / 2, width / 2 - switchSize.X - 3 * padding);
    }

    /// <returns>The row's height.</returns>
    float CreateRow(int idx, SceneObject cell, Picture? picture, float lowest)
    {
        float width = TaskUtils.GetAreaSize(cell).X;
        var (icon, left, right) = Columns(cell, picture);
        var text = cell.GetBelow<IQenText>()!;
        float longestWord = text.GetPreferredValues(TextUtils.GetLongestWordFromString(text.text)).X;
        if (longestWord > right - left) text.FontSize(MathF.Floor(text.fontSize * (right - left) / longestWord));
        var size = new Vec2(width, Math.Max(Math.Max(text.preferredHeight + 2 * padding, lowest), icon + padding));
        text.TextContainerSize = size.WithX(right - left);
        text.gameObj.LocalPosition = new((left + right) / 2, 0, -1);
        cell.Get<Sprite>()!.Stretch(size);
        cell.Get<BoxCollider>()!.Size = size;
        // Only the switch takes touches.
        cell.Tag = "";

        var plate = AnswerPlate.AddTo(cell, idx, itemsColors[idx], Ink, selectedItemFontColor.Or(Ink));
        if (picture)
            QenSprite.CreateSpriteFromTexture("icon", cell, picture.Size * (icon / Math.Max(picture.Size.X, picture.Size.Y)), picture)
                .Object.LocalPosition = new(left - (icon + padding) / 2, 0, -1);
        var toggle = CreateSwitch(idx, cell, new(width / 2 - switchSize.X / 2 - 2 * padding, -LabelHeight / 2, -1));
        var label = UTextCreate.CreateFitted(toggle.Object, "ToggleTextUI", "", new(switchSize.X + 2 * padding, LabelHeight),
            new(0, (switchSize.Y + LabelHeight) / 2 + 2, -1), maxSize: 26, style: FontStyle.Bold, minSize: 16);
        rows.Add((toggle, label, plate));
        return size.Y;
    }

    ToggleS CreateSwitch(int idx, SceneObject cell, Vec3 place)
    {
        var toggle = ToggleS.Create(cell, place, switchSize);
        toggle.Id = idx;
        toggle.Knob.Get<BoxCollider>()!.Size = ((Vec3)(switchSize + 2 * Vec2.One * padding)).WithZ(0.1f);
        toggle.SubscribeOnToggling(OnTogglingState);
        if (task.toggleControlData.colors is not { Length: > 1 } own) return toggle;
        Color[] colors = [.. usualColors.Select((usual, i) => own.ElementAtOrDefault(i).Or(ColorUtils.quendrixColors[usual]))];
        toggle.DefineColors(offColor: colors[1], onColor: colors[0], colors[2], colors[3]);
        return toggle;
    }

    protected override void OnAfterLoadResult()
    {
        for (int i = 0; i < rows.Count; i++) ShowPick(i);
    }

    protected override void ShowPick(int idx)
    {
        var (toggle, label, plate) = rows[idx];
        (Item(idx).isSelected, Item(idx).unknownState) = (toggle.State == States.On, toggle.State == States.Unknown);
        plate.Show(toggle.State != States.Unknown, IsFoundRight);
        label.text = toggle.State switch { States.On => toggleTextOn, States.Off => toggleTextOff, _ => toggleTextUnknown };
    }

    /// <summary>The switches read the pointer themselves, so they are turned off while the task takes no input.</summary>
    protected override void OnLateFrame()
    {
        foreach (var (toggle, _, _) in rows)
        {
            toggle.Enabled = IsLoaded && !IsPaused && currStatusFromResult != TaskResult.Status.Done;
            // The whole track takes touches wherever the knob stands, unless it is scrolled behind the title or the bar.
            var handle = toggle.Knob.Get<BoxCollider>()!;
            handle.Center = new(-toggle.Knob.LocalPosition.X, 0);
            handle.Enabled = !scroller || Math.Abs(toggle.Object.Position.Y - oWorkArea!.Position.Y) < parentSize.Y / 2;
        }
    }

    void OnTogglingState(int id)
    {
        IsFoundRight = false;
        ShowPick(id);
        onToggling?.Stop();
        onToggling = After(JudgeDelay, () => CheckAllCorrect(isLoad: false));
    }

    bool IsRight(int idx) => rows[idx].Switch.State == (answers[idx].isCorrect ? States.On : States.Off);

    protected override bool CheckAllCorrect(bool isLoad)
    {
        bool isSolved = Enumerable.Range(0, rows.Count).All(IsRight);
        SelectedAnswCount = rows.Count(row => row.Switch.State != States.Unknown);
        HasWrongPick = Enumerable.Range(0, rows.Count).Any(i => rows[i].Switch.State != States.Unknown && !IsRight(i));
        NotifyOnNewAnswerGiven(isSolved, isLoad);
        return isSolved;
    }

    protected override void RunAnimOnStart() => ShowScrollHint(then: base.RunAnimOnStart);

    protected override bool KeepsHandSteps => true;

    protected override bool AnimHelperT(int targetAnswerIdx)
    {
        int idx = Enumerable.Range(0, rows.Count).FirstOrDefault(i => !IsRight(i), targetAnswerIdx);
        if (idx < 0 || idx >= rows.Count) return false;
        var toggle = rows[idx].Switch;
        float way = (answers[idx].isCorrect ? 1 : -1) * toggle.Size.X * (toggle.State == States.Unknown ? 0.55f : 1.05f) / 2;
        ScrollIntoView(answerObjects[idx], () =>
        {
            var knob = toggle.Knob.Position;
            HandHelper.Instance.AnimHelper(knob, knob + new Vec3(way, 0), knob - new Vec3(0, toggle.Size.Y), HandScript);
        });
        return true;
    }
}
