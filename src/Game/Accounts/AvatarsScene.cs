namespace Quendrix;

/// <summary>Lets the child choose who it is. Until there is somebody to choose from, the game goes on at once.</summary>
public static class AvatarsScene
{
    const string YoungestAge = "3";

    public static void InitScene()
    {
        Settings.UserAgeString = YoungestAge;
        QuendrixController.mainScript.OnAccountSceneDone();
        QuendrixController.LoadHome(forceNotLoadSysScene: true);
    }
}
