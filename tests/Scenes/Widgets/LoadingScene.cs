using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>The loading screen as everybody sees it, then as two kinds of partners do, then its bar alone, three seconds each.</summary>
public sealed class LoadingScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        Caption(root, "A lesson is loading", new(0, 0), size: 30);
        root.Add<Turns>();
    }

    sealed class Turns : Behaviour
    {
        protected override void OnFirstFrame() => StartSequence(TakeTurns());

        static IEnumerator<Wait> TakeTurns()
        {
            foreach (var (partner, isSimple) in new[] { ("", false), ("partner_OWN", false), ("ABCD", false), ("", true) })
            {
                Settings.PartnerSplash = partner;
                var loading = LoadingProgress.Instance;
                // The picture stays until another one is wanted.
                loading.ShowA(true, 0, true, null, 0, 0);
                if (!isSimple) loading.Show(false, 0);
                loading.SetProgress(isSimple ? 10 : 60);
                loading.SetText("Noah's ark");
                loading.LogarithmProgress = isSimple;
                yield return Wait.Seconds(3);
            }
        }
    }
}
