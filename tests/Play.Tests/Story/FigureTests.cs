using Quendrix.TaskScripts.Common;

namespace Quendrix.Tests;

public class FigureTests : GameTest
{
    const string Skeleton = """
        {
          "bones": [{ "name": "root" }],
          "slots": [BOXES],
          "skins": [{ "name": "default", "attachments": { SHAPES } }],
          "animations": {
            "nod": { "bones": { "root": { "rotate": [{}, { "time": 1, "value": 10 }] } } },
            "bow": { "bones": { "root": { "rotate": [{}, { "time": 4, "value": 40 }] } } }
          }
        }
        """;

    static readonly string[] boxes = ["canvas", "almaz_canvas", "text_box", "*_nod"];

    public FigureTests()
    {
        Localization.UpdateLangugesJson(Assets.Text("texts/languages")!, false);
        Localization.SafeInit("", "", 0);
    }

    static SkelAnimControl Load(params animGroup[] groups)
    {
        const string shape = """{ "type": "boundingbox", "vertexCount": 4, "vertices": [0, 0, 400, 0, 400, 400, 0, 400] }""";
        string json = Skeleton.Replace("BOXES",
            string.Join(',', boxes.Select(box => $$"""{ "name": "{{box}}", "bone": "root", "attachment": "box" }""")))
            .Replace("SHAPES", string.Join(',', boxes.Select(box => $$"""  "{{box}}": { "box": {{shape}} }""")));
        SkelLoader.cSkeleton good = new() { jsonSkel = json, AtlasMap = "page\nsize: 2, 2", atlasTextures = [new(2, 2)], animGroups = groups };
        SceneObject?[] figures = [];
        new SceneObject("loader").Add<SkelLoader>()
            .LoadAnimatedSkeletons([new() { jsonSkel = "{" }, good], (made, _) => figures = made,
                [new(), new() { key = "named", imageSize = new(800, 600) }]);
        Assert.Null(figures[0]);
        return figures[1]!.Get<SkelAnimControl>()!;
    }

    [Fact]
    public void Boxes_are_furnished_by_their_names_and_the_canvas_fits_the_figure()
    {
        var figure = Load().Object;
        Assert.Equal(("named", 1.5f), (figure.Name, figure.LocalScale.X));
        Assert.Equal(0, Vec2.Distance(new(300, 300), figure.Get<SkelAnimControl>()!.canvasCentre), tolerance: 0.01f);
        Assert.Equal("almaz_canvas", Assert.Single(figure.GetAllBelow<CrystalScrt>(), crystal => !crystal.isVisible).Object.Parent!.Name);
        Assert.NotNull(figure.Find("text_box/oTextF"));
    }

    [Fact]
    public void Names_keep_their_tracks_and_a_pause_keeps_the_speed()
    {
        var control = Load();
        Assert.Equal(0, control.skeletonAnimation.Speed);
        Assert.Equal(4, control.PlayAnim(-1, "bow", playTime: 2));
        control.SetPause(true);
        control.SetPause(true);
        Seconds(3);
        control.SetPause(false);
        Seconds(1.9);
        Assert.True(control.IsPlaying("bow"));
        Seconds(0.2);
        Assert.False(control.IsPlaying("bow"));
        control.PlayAnim(5, "bow");
        Assert.Equal(1, control.settedAnims["bow"]);
    }

    [Fact]
    public void Taps_go_round_a_group_and_write_its_text_when_the_animation_has_played()
    {
        var control = Load(new animGroup(Json.Missing) { anim_names = ["nod", "bow"], b_box_name = "area_1", bboxText = "Hello" });
        var text = control.Object.GetBelow<IQenText>()!;
        List<string> completed = [];
        control.InitEvents();
        control.SubscribOnComplete(completed.Add);
        control.PlayNext("almaz_1[BoundingBox]");
        Seconds(0.5);
        control.PlayNext("area_1");
        Assert.Equal("", text.text);
        Seconds(0.6);
        Assert.Equal("Hello", text.text);
        for (int i = 0; i < 2; i++)
        {
            control.PlayNext("area_1", force: true, timeScaleForce: 8);
            Seconds(0.6);
        }
        Assert.Equal(["nod", "bow", "nod"], completed);
    }
}
