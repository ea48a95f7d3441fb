using Quendrix.Utils;

namespace Quendrix;

/// <summary>What stands on the developers' panel.</summary>
public sealed partial class DevPanel
{
    const string TestCaption = "Test Encouragements";

    /// <summary>With the bug report, which needs a server, and the status line.</summary>
    const int MostRows = 10;

    /// <summary>The link that was followed last, for the next time that the panel is built.</summary>
    static string deeplinkTextPrev = "";

    static float RowHeight => 4.5f * padding;

    CheckBoxWithLabel autoTestBox = null!;
    QenInputText linkField = null!;
    ButtonS_UI encouragementButton = null!;
    IQenText status = null!;
    Sequence? encouragementTest;

    void AddTools()
    {
        var place = new Vec3(0, Size.Y / 2 + padding, -3);
        var row = new Vec2(0.85f * Size.X, RowHeight);
        autoTestBox = CheckBoxWithLabel.AddSomeCheckBox(Settings.AutoTestFlag, sheet, ref place, ConsoleScene.OnToggleAutoTestCheckBox, row);
        CheckBoxWithLabel.AddSomeCheckBox(Settings.AccelerateTestFlag, sheet, ref place, null, row);
        CheckBoxWithLabel.AddSomeCheckBox(Settings.AutoTestOnlyOneLessonFlag, sheet, ref place, null, row);

        Add("Download All Lessons", () => StartSequence(Lesson.PredownloadAllAvailableLessonsIe()));
        AddLinkField(Next(), row);
        if (Backend.HasServer)
            Add("Report a bug", () =>
            {
                HidePanel(SlideSeconds);
                ReportDialog.OpenBugReport();
            });
        Add("Find broken bible ref", () => StartSequence(BrokenReferences.FindBrokenBiblRefIe()));
        encouragementButton = Add(TestCaption, () =>
        {
            if (encouragementTest is null) encouragementTest = StartSequence(TestEncouragements());
            else StopTestEncour();
        });
        var diamonds = Add("AddDiamonds", () =>
        {
            Scores.currLangScores.CurrentLangTotalAdditionalScore += 100;
            DiamondScorePanel.instance?.UpdateScore();
        }, ButtonColors.Yellow).Object;
        var picture = Sprite.Create("diamond", diamonds, Assets.Picture("Textures/diamond_100"));
        picture.Size *= picture.Size.ScaleToFit(0.8f * RowHeight * Vec2.One);
        picture.Object.LocalPosition = new((RowHeight - row.X) / 2 + padding, 0, -1);
        status = UTextCreate.CreateFitted(sheet, "Status", "", row, Next(), 24, Color.White);

        Vec3 Next() => place -= new Vec3(0, row.Y + padding, 0);
        ButtonS_UI Add(string caption, Action click, ButtonColors color = ButtonColors.Blue) =>
            DevUi.Button(sheet, caption, caption, Next(), row, click, color);
    }

    void AddLinkField(Vec3 place, Vec2 row)
    {
        float buttonWidth = 8 * padding;
        linkField = QenInputText.CreateNewObj("Deeplink", sheet, row.WithX(row.X - buttonWidth - padding),
            place + new Vec3(-(buttonWidth + padding) / 2, row.Y / 2, 0), TextAlignment.MiddleCenter);
        (linkField.DummyText, linkField.CharCountMax) = ("Deeplink", 40);
        linkField.SetColorScheme(Color.Black, Color.White, Color.White);
        linkField.Text = deeplinkTextPrev;
        DevUi.Button(sheet, "GoTo", "GoTo", place + new Vec3((row.X - buttonWidth) / 2, 0, 0), row.WithX(buttonWidth), () =>
        {
            HidePanel(SlideSeconds);
            deeplinkTextPrev = int.TryParse(linkField.Text, out int lesson) && lesson > 0 ? $"#///{lesson}" : linkField.Text;
            mainScript.deepLinkCtrl.Goto(deeplinkTextPrev);
        });
    }

    /// <summary>Shows and plays every encouragement, in the boy's voice and in the girl's.</summary>
    IEnumerator<Wait> TestEncouragements()
    {
        (status.text, encouragementButton.ButtonCaptionText) = ("Running...", "Stop Test Encour");
        foreach (var (text, voices) in Encouragements())
        {
            Dbg.LogShowOnScreen($"===> Text: {text}  ", new(0, 1, 0));
            foreach (var voice in voices)
            {
                yield return Wait.For(voice);
                yield return Wait.Seconds(1);
            }
        }
        status.text = "Finished!";
        yield return Wait.Seconds(2);
        StopTestEncour();
    }

    /// <summary>Each sentence with its two recordings: files in the new form, slices of one recording in the old.</summary>
    static List<(string Text, IEnumerator<Wait>[] Voices)> Encouragements() => EncourageData.taskD is { } files
        ? [.. from entry in files.dummyTexts
              select (entry.Value, new[] { EncourageData.PlayNextEncourageIe(entry.Key), EncourageData.PlayNextEncourageIe("{g}" + entry.Key) })]
        : [.. from entry in EncourageData.encourageTextsKeys.Zip(EncourageData.encourageTexts)
              where entry.First != ""
              select (entry.Second, new[] { PlaySlice(entry.First), PlaySlice(EncourageData.newMode ? "{g}" : "[g]" + entry.First) })];

    static IEnumerator<Wait> PlaySlice(string key) => EncourageData.PlayNextEncouragementIe([key], 0, testMode: true);

    void StopTestEncour()
    {
        encouragementTest?.Stop();
        encouragementTest = null;
        (status.text, encouragementButton.ButtonCaptionText) = ("", TestCaption);
    }
}
