/*
 * Shows story pictures with effects, two rows of letters to drag, and a text field tied to an ink
 * pot. Show makes the pictures touchable, and four buttons start, pause or end their effects. A
 * touch reaches the caption through the static event of Visibility, to which Story listens while
 * it lives. RowDragging turns the pointer into calls to its row, and Story also updates the text
 * field on each frame. Both Tell and the field must be handed to Story before its first frame.
 */
using Quendrix.TaskScripts.UnjumbleLetters;
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Pictures of a story that swing, blink and move, letters and words to drag, and an ink pot to write from.</summary>
public sealed class PiecesScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        var said = Caption(root, "Touch a picture", new(0, 450), ScreenWidth - 40, 26);
        var lamb = SkeletonFigure.Create(SkeletonAsset.Load("figures/lamb")!, root, withBoxes: false);
        // Scales the lamb to a height of 130. With bounds 400 high and their middle at 200, size
        // is 0.325 and the origin goes to 330 - 65 = 265, so that the middle lies at 330 like the
        // other pictures.
        float size = 130 / lamb.LocalBounds.Height;
        lamb.Object.LocalScale = new(size, size, 1);
        lamb.Object.LocalPosition = new(195, 330 - lamb.LocalBounds.Center.Y * size, 0);
        // Joined with quotes and commas because Look sets the text between one pair of quotes: a
        // and b become "a", "b" in the JSON list.
        string moves = string.Join("\", \"", lamb.Data!.Animations.Take(2).Select(a => a.Name));

        (Visibility Item, objVisibility Look)[] story =
        [
            (Picture("Lessons/Creation/sun", -190), Look("rotate")),
            (Picture("Lessons/Christmas/star", -60), Look("blink")),
            (Picture("Lessons/Noah/dove", 65), Look("rotate")),
            (Touched(lamb.Object, new Vec2(130, 130) / size, lamb.LocalBounds.Center), Look("anim_skel", moves)),
        ];
        // The delegate must return a bool; the comparison is true for any text with the colon in
        // it, and the assignment does the work.
        Visibility.ClickVisibility tell = (number, name) => (said.text = $"{number}: {name}") != "";
        new SceneObject("story", root).Add<Story>().Tell = tell;
        for (int i = 0; i < story.Length; i++) story[i].Item.storyItemIdx = i;
        Play();
        Button("Начать", -200, Play);
        Button("Show", -67, () => Array.ForEach(story, s => s.Item.DoActionStart(s.Look)));
        Button("Wait", 67, () => Array.ForEach(story, s => s.Item.SetPause(true)));
        Button("Hide", 200, () => Array.ForEach(story, s => s.Item.DoActionEnd(s.Look)));

        AddRow(root, "LAMB", 0, 100);
        AddRow(root, "ЯГНЁНОК", 1, 10);

        var pot = Templates.Instantiate("Templates/Tasks/Common/prefInkPot", root)!;
        pot.LocalPosition = new(170, -260, 0);
        var field = QenInputText.CreateNewObj("letter", root, new(330, 260), new(-85, -130, -20), TextAlignment.UpperLeft,
            true, 36, QenInputText.Flag.Multiline);
        field.DummyText = "Dear Noah…";
        root.Find("story")!.Get<Story>()!.Writes(field, pot.Get<animInkpot>()!);

        void Play()
        {
            // Ends the effect and clears IsDone before starting again, so that a second press
            // plays from the beginning even after Wait or Hide.
            foreach (var (item, look) in story)
            {
                item.SetPause(false);
                item.DoActionEnd(look);
                item.IsDone = false;
                item.DoActionStart(look);
            }
        }

        Visibility Picture(string path, float x)
        {
            // Names the object after the last part of the path: "Lessons/Noah/dove" gives "dove".
            // Without a slash LastIndexOf gives -1, and the whole path is kept.
            var picture = QenSprite.CreateSpriteFromTexture(path[(path.LastIndexOf('/') + 1)..], root, new(0, 110), path);
            picture.Object.LocalPosition = new(x, 330, 0);
            return Touched(picture.Object, new(110, 110));
        }

        Visibility Touched(SceneObject o, Vec2 size, Vec2 middle = default)
        {
            var collider = o.Add<BoxCollider2D>();
            (collider.Size, collider.Offset) = (size, middle);
            return o.Add<Visibility>();
        }

        void Button(string caption, float x, Action press) =>
            ButtonS_UI.CreateButtonS(root, new(x, 200, 0), ButtonTypes.NoIcon, new(125, 60), ButtonColors.Blue, caption, fontMaxSize: 24)
                .SubscribeOnButtonClick((string _) => press());
    }

    /// <summary>
    /// With three dollar signs, three braces mark a value, so the single braces of the JSON stay as
    /// they are. Without moves the list holds one empty name.
    /// </summary>
    static objVisibility Look(string effect, string moves = "") =>
        new(Json.Parse($$$"""{"start": {"effects": [{"type": "{{{effect}}}", "speed": 0.4, "delay": 0.5, "anim_names": ["{{{moves}}}"]}]}}"""));

    static void AddRow(SceneObject root, string word, int number, float y)
    {
        var row = new SceneObject("row", root) { LocalPosition = new(0, y, 0) }.Add<WordRowScript2>();
        var template = TaskUtils.CreateRotatingLetterTemplate();
        row.CreateLetters(template, new(word, isGiven: false), number, scale: 1, isSolved: false, wordColor: null);
        // Needed just while the letters are made; left alone, it would stand in the scene as one
        // more cube.
        template.Destroy();
        row.Object.Add<RowDragging>();
    }

    /// <summary>Hands the pointer to the row on its object, as a task does.</summary>
    sealed class RowDragging : Behaviour
    {
        bool isHeld;

        /// <summary>
        /// One drag: a press on something the row accepts sets isHeld, each frame then moves the
        /// row, and the first frame with the button up drops and checks it. Both rows run this, and
        /// Pick decides which one takes the hit.
        /// </summary>
        protected override void OnFrame()
        {
            var row = Object.Get<WordRowScript2>()!;
            if (InputS.GetMouseButtonDown(0) && Rays.Seen(Camera.Main, InputS.mousePosition, RayDistance) is { } hit) isHeld = row.Pick(hit.Object);
            if (!isHeld) return;
            // Comes before the test for release, so the row is at the pointer's last place when it
            // is dropped.
            row.DragTo(Camera.Main.ToWorld(InputS.mousePosition));
            if (InputS.GetMouseButton(0)) return;
            isHeld = false;
            row.Drop();
            row.CheckCorrect();
        }
    }

    sealed class Story : Behaviour
    {
        public Visibility.ClickVisibility Tell = null!;
        QenInputText field = null!;

        public void Writes(QenInputText field, animInkpot pot)
        {
            this.field = field;
            field.SubscribeOnAnimStartEvent(pot.animStart);
            field.SubscribeOnAnimNextEvent(pot.animNext);
        }

        protected override void OnFirstFrame() => Visibility.OnClickVisibility += Tell;
        /// <summary>
        /// The event is static and outlives the scene; without this it would go on calling a
        /// caption that is gone.
        /// </summary>
        protected override void OnDestroy() => Visibility.OnClickVisibility -= Tell;
        protected override void OnFrame() => field.UpdateInputText();
    }
}
