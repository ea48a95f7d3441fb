/*
 * Keeps the camera on the player within the tile map, and places the background and the star to
 * suit. SetTileMapRect supplies the bounds, and OnLateFrame follows nothing until they have a
 * width and there is a target. Follow must run before MoveSkyStar, which compares the star's goal
 * with the camPosX and camPosY that Follow has just set.
 */
namespace Quendrix.Brivo2d;

/// <summary>The game camera: follows the player within the level and moves the far background.</summary>
public partial class FollowCamera : MCtrl
{
    const float CameraZ = -50, StarSeconds = 3;

    SceneObject? target, svetaChetaTrf;
    SceneObject bgdTrf = null!, skyStarTrf = null!;
    Rect rectTileMap;
    float cameraShiftYcoef = 0.12f, camPosX, camPosY, noFollowWidth, bgdWidth;
    bool isInSvSheta, isCompleteSkyStarMove;

    public void SetTileMapRect(TileMap tileMapScript)
    {
        Vec2 at = tileMapScript.Object.Position, tile = tileMapScript.TileSize;
        float border = tile.X / 2;
        // Half a tile is taken off: 100 tiles of 2 units give a width of 199.
        rectTileMap = new(at.X, at.Y - border, tile.X * tileMapScript.Width - border, tile.Y * tileMapScript.Height - border);
        bgdWidth = bgdTrf.Get<BoxCollider>()!.Size.X;
    }

    // The camera moves in every frame, like the player: with the 50 fixed steps a second, the world would judder.
    protected override void OnLateFrame()
    {
        // Stands before the return, so that a new window shape is laid out even with nothing to
        // follow.
        if (Screen.Aspect != laidOutAspect) LayOut();
        if (!target || rectTileMap.Width <= 0) return;
        Follow();
        MoveSkyStar();
    }

    void Follow()
    {
        Vec2 player = target!.Position;
        float x = Object.Position.X, free = noFollowWidth / 2, halfWidth = ScreenWidth / 2, halfHeight = ScreenHeight / 2;
        // The player moves freely in a band around the camera. With noFollowWidth 10, the camera
        // at 20 and the player at 30, camPosX becomes 25. Near the sides of the level it keeps its
        // last value.
        if (player.X + free - halfWidth >= rectTileMap.Left && player.X - free + halfWidth <= rectTileMap.Right)
        {
            if (player.X > x + free) camPosX = player.X - free;
            else if (player.X < x - free) camPosX = player.X + free;
            else camPosX = Math.Max(camPosX, halfWidth);
        }
        if (player.Y - halfHeight >= rectTileMap.Bottom && player.Y + halfHeight <= rectTileMap.Top)
            camPosY = player.Y + ScreenHeight * cameraShiftYcoef;

        Object.Position = new(camPosX, camPosY, CameraZ);
        // The background slides by its own width over the whole map: 60 wide on a map of 200, it
        // is at 30 for camPosX 0 and at -30 for 200.
        bgdTrf.LocalPosition = bgdTrf.LocalPosition.WithX(bgdWidth / 2 - camPosX * bgdWidth / rectTileMap.Width);
    }

    /// <summary>The star goes ahead in its corner until its destination comes into view, and then stays above that.</summary>
    void MoveSkyStar()
    {
        Vec2 goal = svetaChetaTrf ? svetaChetaTrf.Position : Vec3.Zero;
        if (goal.X >= camPosX + ScreenWidth / 2 || goal.Y >= camPosY + ScreenHeight / 2)
        {
            // The flight to the goal is stopped first, or HasTweens would hold back the way home.
            if (isInSvSheta) skyStarTrf.KillTweens();
            isInSvSheta = isCompleteSkyStarMove = false;
            if (Math.Abs(skyStarTrf.LocalPosition.X - skyStarLocPosXdef) > padding && !skyStarTrf.HasTweens())
                skyStarTrf.MoveLocallyTo(Axis.X, skyStarLocPosXdef, StarSeconds);
        }
        else if (!isInSvSheta && Math.Abs(skyStarTrf.Position.X - goal.X) > 5 * padding)
        {
            // Set at take-off, so that the flight starts once; the star is pinned to the goal's X
            // only after landing.
            isInSvSheta = true;
            skyStarTrf.MoveTo(Axis.X, goal.X, StarSeconds).Then(() => isCompleteSkyStarMove = true);
        }
        else if (isCompleteSkyStarMove) skyStarTrf.Position = skyStarTrf.Position.WithX(goal.X);
    }
}
