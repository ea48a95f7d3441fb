namespace Quendrix;

/// <summary>The child's avatar on the path. It hops when it appears and when it is touched.</summary>
public class PathAvatar : TouchBehaviourS
{
    const float PosZ = -5;
    public static readonly Vec2 Size = new(120, 154);

    Sprite figure = null!;

    public static PathAvatar Create(SceneObject parent)
    {
        var shadow = Sprite.Create("Avatar", parent, Assets.Picture("Home/shadow"));
        shadow.Size = new(84, 22);
        var collider = shadow.Object.Add<BoxCollider>();
        (collider.Size, collider.Center) = (new(0.7f * Size.X, Size.Y, 0.1f), new(0, Size.Y / 2, 0));
        var avatar = shadow.Object.Add<PathAvatar>();
        avatar.figure = Sprite.Create("Figure", shadow.Object, null);
        (avatar.figure.Size, avatar.figure.Anchor) = (Size, Anchor.LowerCenter);
        avatar.figure.Object.LocalPosition = new(0, -4, -0.1f);
        return avatar;
    }

    public void StandAt(Vec2 place)
    {
        figure.Picture = Avatars.PictureOf(QuendrixController.avatarStr);
        Object.LocalPosition = new(place.X, place.Y, PosZ);
        Hop();
    }

    protected override void OnMouseUpAsButtonS()
    {
        QuendrixController.soundControl?.PlayNewAudioOnce(QuendrixController.soundControl.bubbleApear);
        Hop();
    }

    void Hop()
    {
        if (!figure.Object.HasTweens()) figure.Object.PunchPosition(new(0, 30, 0), 1, swingsPerSecond: 5, elasticity: 0);
    }
}
