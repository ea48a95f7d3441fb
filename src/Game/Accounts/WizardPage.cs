namespace Quendrix;

/// <summary>What the questions of the first start share: the backdrop, which takes all taps, and the question at the top.</summary>
public abstract class WizardPage : QuendrixController
{
    protected IQenText Title { get; private set; } = null!;

    protected static T Create<T>(string name) where T : WizardPage, new()
    {
        var page = new SceneObject(name, objectsTrf) { LocalPosition = new(0, 0, -1) }.Add<T>();
        UnloadHomeBackground();
        AddLandscape(page.Object, "Textures/fon");
        ClickProtection2d.Set2DProtection(page.Object, new(ScreenWidth, ScreenHeight));
        return page;
    }

    protected void Begin(string questionKey)
    {
        StopLoadingProcess();
        if (!Settings.isAutoTest) HandHelper.AnimHelperStop();
        var place = new Vec3(0, ScreenHeight / 2 - 50 - 3 * padding, -20);
        Title = UTextCreate.CreateFitted(Object, "Title", Localization.Translate(questionKey), new(0.76f * ScreenWidth, 110), place, 45,
            Color.White, FontStyle.Bold, 15);
        var label = Title.gameObj.GetBelow<Label>()!;
        (label.Shadow, label.ShadowOffset) = (new Color(0.1f, 0.3f, 0.55f, 0.6f), new(0, -0.06f));
        BackController.isBackPrevent = false;
    }

    /// <summary>Reports the answer and goes home.</summary>
    protected static void Finish(string eventName, Dictionary<string, object> answer)
    {
        Main.UpdateUserProps(true);
        Main.SendEvent(eventName, answer);
        mainScript.OnAccountSceneDone();
        LoadHome(forceNotLoadSysScene: true);
    }
}
