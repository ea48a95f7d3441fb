namespace Quendrix;

/// <summary>Asks which language the child speaks, if there is a choice, and later who it is.</summary>
public static class UserInfoScript
{
    public static void InitScene()
    {
        if (Localization.GetAvailableLangShortCodes().Length > 1) LangSelectionScene.CreateSceneInstance();
        else AvatarsScene.InitScene();
    }
}
