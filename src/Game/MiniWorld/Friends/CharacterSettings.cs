namespace Quendrix.Brivo2d;

/// <summary>What a friend is and what it wants. On the player only <see cref="key"/> and <see cref="enterInstanceId"/> are used.</summary>
public class CharacterSettings : MCtrl
{
    public const long Nobody = -1;

    /// <summary>Keys of the level's texts: when it is met, and once it was helped. A key with thanks lives on when it is brought.</summary>
    public string Text = "", thanksText = "";
    /// <summary>The friend waits for its key, and is solid until then.</summary>
    public bool isLocked;
    /// <summary>The player can stand on it.</summary>
    public bool isTopFeet;
    /// <summary>The thing can be carried.</summary>
    public bool isKey;
    /// <summary>The thing is taken at the first touch: food and toys.</summary>
    public bool isPickImmediatly;
    /// <summary>What a friend waits for and shows in its bubble; what the player carries.</summary>
    public SceneObject? key;
    public AudioClip? helloAudioClip, thanksAudioClip, newMusicClip;
    public float musicVolume = 1;
    /// <summary>The friend's picture after the child has helped it.</summary>
    public string newSpriteName = "";
    /// <summary>Given when it is taken; a negative one is lost every two seconds of contact.</summary>
    public int healthScore;
    public int point;
    public bool isWasLocked;
    /// <summary>The id of the friend that the player talks to.</summary>
    public long enterInstanceId = Nobody;
}
