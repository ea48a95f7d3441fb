/*
 * Fills the slides and switches what moves on them. TakeFigures hangs the skeletons, which may be
 * missing, on slides that must already exist. Paging then calls SetSlideState with true before a
 * slide moves in and with false after it has moved out; this builds the texts on the first visit,
 * starts or stops the animations and announces the slide. The last slide is passed on to
 * Slide4SetState, and the magnet slide has its own method and doesn't go through SetSlideState.
 */
namespace Quendrix;

/// <summary>What the first four slides and the magnet slide show.</summary>
public sealed partial class PaperScene
{
    const float FigureTilt = 2.78f;

    readonly HashSet<int> builtSlides = [];
    SkeletonFigure? kidsSkel, kidsSkel2, fillBlankSkel, sendBlankSkel, getBlankSkel, magnetSkel;
    PaperScoreBoard? scoreBoard;
    CustomParticles? pEmitter;
    Sequence? slide3Co;

    static bool IsAllDone => TotalProgress >= 99;

    /// <summary>The width that texts may take: a wide screen would stretch them into one thin line.</summary>
    static float TextWidth => Math.Min(ScreenWidth, 0.75f * ScreenHeight);

    void TakeFigures()
    {
        kidsSkel = TakeFigure(0, "Kids_Skel", 0.48f * Math.Min(safeAspect, 0.6f));
        // Cloned before PlaceKids hangs a caption on the first figure, or the copy would carry
        // that caption too.
        kidsSkel2 = kidsSkel?.Object.Clone().Get<SkeletonFigure>();
        PlaceKids(kidsSkel, slide[0], "0_cool", TextOf("CONGRATS").ToUpperS());
        PlaceKids(kidsSkel2, slide[1], "1_alert", TextOf("ATTENTION"));
        fillBlankSkel = Take(1, "Fill_Skel", 0.63f, speed: 3, slide[3], -0.135f, FigureTilt);
        sendBlankSkel = Take(2, "Send_Skel", 0.43f, speed: 1.5f, slide[3], -0.161f, FigureTilt);
        getBlankSkel = Take(3, "Get_Skel", 0.43f, speed: 1.5f, slide[2], -0.161f, FigureTilt);
        magnetSkel = Take(4, "Magnet_Skel", 3, speed: 0.9f, Object, -0.07f, 0);

        SkeletonFigure? Take(int index, string name, float scale, float speed, SceneObject parent, float height, float tilt)
        {
            if (TakeFigure(index, name, scale) is not { } figure) return null;
            Put(figure.Object, parent, new(0, height * ScreenHeight, -1));
            (figure.Speed, figure.Object.LocalRotation, figure.Object.Active) = (speed, Rotation.AboutZ(tilt), false);
            return figure;
        }
    }

    static void PlaceKids(SkeletonFigure? kids, SceneObject parent, string animation, string words)
    {
        if (kids is null) return;
        Put(kids.Object, parent, new(-padding, padding, -1));
        Play(kids, animation);
        if (kids.Object.Find("text_field") is not { } field || FigureBoxes.CornersOf(field) is not { Length: > 2 } corners) return;
        // The corners go from the field's space through the world into the slide's, where the text
        // is fitted. Only then is the text hung on the field, with its place in the world kept, so
        // that it follows the field's movement.
        Vec2[] onSlide = [.. corners.Select(corner => (Vec2)parent.ToLocal(field.ToWorld(corner)))];
        UTextCreate.CreateFitted(parent, "TextField_text", words, TaskUtils.GetMaxSizeFromVertices(onSlide),
            ((Vec3)TaskUtils.GetCenterOfPolygon(onSlide)).WithZ(-2), 45, Color.White, FontStyle.Bold).gameObj.SetParent(field, keepWorld: true);
    }

    void SetSlideState(int number, bool isOn)
    {
        // After a finished section there are no dots, so a missing entry is passed over.
        dots.GetValueOrDefault(number)?.Color = isOn ? Yellow : Color.White;
        if (number == LastSlide)
        {
            Slide4SetState(isOn);
            return;
        }
        // Add returns false for a number that is already in the set, so the texts and the score
        // board are made only once.
        if (isOn && builtSlides.Add(number)) BuildSlide(number);
        if (number == 0) ShowFallingStars(isOn);
        if (number == 2) Show(getBlankSkel, isOn, "0_get");
        if (number == 3) ShowFillAndSend(isOn);
        // Keys and names count from 1: slide 2 says SLIDE3 and is noted as paperscene_slide3.
        // Slide 0 has three lines: for a finished section, for at least 99 percent, and for less.
        // Leaving announces nothing, because the next slide has been announced by then and its
        // name must stay.
        string voiceKey = number > 0 ? $"SLIDE{number + 1}" : isSectionDone ? "SECTIONDONE" : IsAllDone ? "SLIDE1" : "SLIDE1B";
        if (isOn) Announce($"paperscene_slide{number + 1}", voiceKey, number == 0 ? 0.4f : 0.1f);
    }

    void BuildSlide(int number)
    {
        var parent = slide[number];
        string headKey = number > 0 ? $"HEAD{number + 1}" : isSectionDone ? "HEAD1_SECTIONDONE" : IsAllDone ? "HEAD1" : "HEAD1B";
        // On the later slides a note follows directly below the header.
        if (number < 2) CreateHeader(parent, new(0, 0.417f * ScreenHeight, -1), TextOf(headKey), 0.146f, 45);
        else CreateHeader(parent, new(0, 0.425f * ScreenHeight, -1), TextOf(headKey), 0.11f, 65);
        // Slides 2 and 3 both go by HEAD3. Without that header the note reaches up into its place:
        // the lower edge stays at 0.261 of the screen's height, while the upper one goes from
        // 0.365 to 0.469.
        if (number == 0) scoreBoard = PaperScoreBoard.Create(parent, new(0, -0.18f * ScreenHeight, -1), TextOf("BOARDHEAD"));
        else if (number == 1) CreateNote(parent, -0.27f, new(0.75f, 0.188f), TextOf("NOTE2C", TextOf("NOTE2")), Yellow, 45);
        else if (TextOf("HEAD3") == "") CreateNote(parent, 0.365f, new(0.9f, 0.208f), TextOf($"NOTE{number + 1}"), Color.White);
        else CreateNote(parent, 0.313f, new(0.9f, 0.104f), TextOf($"NOTE{number + 1}"), Yellow);
    }

    /// <summary>The header keeps clear of the close button in the corner.</summary>
    /// <param name="height">As a part of the screen's height.</param>
    static SceneObject CreateHeader(SceneObject parent, Vec3 place, string caption, float height, float fontSize)
    {
        var box = new Vec2(Math.Min(0.88f * TextWidth, ScreenWidth - 13 * padding), height * ScreenHeight);
        return UTextCreate.CreateFitted(parent, "Header", caption, box, place, fontSize, Color.White, FontStyle.Bold).gameObj;
    }

    /// <param name="y">In screen heights, like the size in screen widths and heights.</param>
    static void CreateNote(SceneObject parent, float y, Vec2 size, string caption, Color color, float fontSize = 35) =>
        UTextCreate.CreateFitted(parent, "NoteText", caption, size * new Vec2(TextWidth, ScreenHeight), new(0, y * ScreenHeight, -2),
            fontSize, color, FontStyle.Bold, minSize: 20);

    static void Show(SkeletonFigure? figure, bool isShown, string animation)
    {
        figure?.Object.Active = isShown;
        if (isShown) Play(figure, animation);
    }

    void ShowFallingStars(bool isOn)
    {
        // The old emitter goes first whether the stars are switched on or off, so a second visit
        // doesn't add to it.
        if (pEmitter) pEmitter.Object.Destroy();
        if (!isOn) return;
        pEmitter = CustomParticles.CreateInstance(slide[0]);
        // Below the header, whose letters are as white as the stars.
        pEmitter.Object.LocalPosition = new(0, 0.13f * ScreenHeight, -0.5f);
        pEmitter.SetProperties(startLifetime: 2.5f, startSpeed: 30, radius: 200, velocity: new(0, -70));
        pEmitter.Play();
    }

    /// <summary>The sheet is filled in and sent off, in turns.</summary>
    void ShowFillAndSend(bool isOn)
    {
        // Without this stop an older loop would go on switching the figures.
        slide3Co?.Stop();
        Show(fillBlankSkel, false, "");
        Show(sendBlankSkel, false, "");
        if (isOn) slide3Co = StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            // Ends by itself only when the other figure is missing. If only the sending figure was
            // loaded, the first round hides it and waits a frame; the second shows it and ends the
            // loop, so it stays visible.
            for (bool isFilling = true; ; isFilling = !isFilling)
            {
                var (figure, other) = isFilling ? (fillBlankSkel, sendBlankSkel) : (sendBlankSkel, fillBlankSkel);
                Show(figure, true, isFilling ? "0_fill" : "0_send");
                if (other is null) yield break;
                other.Object.Active = false;
                yield return Wait.Frame;
                // A missing figure or an empty track counts as finished, so the loop can't hang on
                // it.
                yield return Wait.Until(() => figure?.Tracks.Current(0) is not { } playing || playing.Time >= playing.End);
            }
        }
    }

    /// <summary>
    /// Called from InitScene when it is the only slide, or from SlideManage after the
    /// congratulation. Its parts hang on Object, so they don't move off with the slide being left.
    /// The button returns the response that OnStart chose, magnet or engagement.
    /// </summary>
    void ShowMagnetSlide()
    {
        Announce("paperscene_magnet", "MAGNET", 0.4f);
        CreateHeader(Object, new(-ScreenWidth, 0.38f * ScreenHeight, -1), TextOf("MAGNET0"), 0.2f, 34).MoveLocallyTo(Axis.X, 0, 0.5f);
        Show(magnetSkel, true, "0_idle");
        var accept = AddButton("AcceptButton", Object, new(0, -0.42f * ScreenHeight, ButtonPosZ), ButtonTypes.CheckMark, ButtonColors.Red,
            () => Close(response), new(80, 80));
        PopUp(Hide(accept).Object, 0.5f);
        ShowCloseButtonLater();
    }
}
