namespace Quendrix.Brivo2d;

/// <summary>
/// The base of the mini-world's behaviours, and in its statics all that they share. The statics outlive a visit: what
/// was destroyed tests as absent.
/// </summary>
public partial class MCtrl : Behaviour
{
    public const float Gravity = -9.81f;
    /// <summary>Units of the world for one pixel of a tile or of the speech bubble.</summary>
    public const float unitsPerTarget = 0.0625f;
    public const string FriendTag = "Friend", PlayerTag = "Player";

    /// <summary>A checkpoint, with its local position.</summary>
    public record struct AngelPoint(Vec3 pos, bool isReach, string name);

    // What the game camera sees, in units of the world.
    public static float padding, ScreenHeight, ScreenWidth;

    /// <summary>The root of everything; the app's back key is ignored while it exists.</summary>
    public static SceneObject? miniGameObj;
    public static string miniGameName = "";
    public static MainController? mainController;
    public static MainMenu? mainMenu;
    public static Camera? f_camera, mm_camera;
    public static FollowCamera? followCamera;
    public static MobileJoystick? mobileJoystick;
    public static BubbleText? bubbleText;
    public static SceneObject? inventoryTrf, FriendsTrf, TrashTrf;
    public static float skyStarLocPosXdef;

    public static AudioControl? audCrl;
    public static AudioClips? audioClips;

    public static CharacterSettings? playerChSet;
    public static Vec3 playerStartPos;
    public static float playerHeight;
    /// <summary>The item that the player touches and may pick up.</summary>
    public static SceneObject? EnteredKey;
    public static AngelPoint[] Angels = new AngelPoint[LevelNames.AngelCount];

    public static bool IsGamePause { get; set; }
    public static bool isGameStart, isDebugMode, isDeveloperMode, useMainMenu;

    public static int difficultyLevel;
    /// <summary>Gains of health are divided by it.</summary>
    public static float dificultyCoef = 1;

    // The menu's colours.
    public static readonly Color defColor = Color.Parse("8482ff"), overColor = Color.Parse("ff8000");
    public static readonly Color selColor = new(0, 1, 1), blueColor = Color.Parse("000080");

    protected static bool HasMenu => mainMenu && useMainMenu;
}
