namespace Quendrix.Brivo2d;

/// <summary>Binds the menu on its object to the camera below it.</summary>
public class MainMenuCamera : MCtrl
{
    public void Init()
    {
        mm_camera = Object.GetBelow<Camera>();
        mainMenu = Object.Get<MainMenu>()!;
        mainMenu.Init();
    }
}
