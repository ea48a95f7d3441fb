namespace Quendrix.Brivo2d;

/// <summary>
/// The player's picture. Its art faces left. The first clip plays while it is steered; the clips "stand", "jump" and
/// "climb" are used where the level has them.
/// </summary>
sealed class CharacterLook(Sprite sprite, SpriteAnimator? animator)
{
    /// <summary>On a platform every second frame is without a landing.</summary>
    const int FramesUntilAirborne = 3;

    int framesInAir;

    public void SetAlpha(float alpha) => sprite.Alpha = alpha;

    /// <param name="isHeld">True on the ground, in water and on a ladder.</param>
    public void Animate(float x, float y, bool isHeld, bool isOnLadder)
    {
        bool isSteered = x != 0 || y != 0;
        if (isSteered) sprite.FlipX = (x != 0 ? x : y) > 0;
        framesInAir = isHeld ? 0 : framesInAir + 1;
        if (!animator || animator.Clips.Count == 0) return;

        var pose = framesInAir >= FramesUntilAirborne ? "jump" : isOnLadder ? "climb" : isSteered ? "" : "stand";
        var clip = Find(pose) ?? (isSteered ? animator.Clips[0] : null);
        if (clip is null) animator.Stop();
        else if (animator.Clip != clip || !animator.IsPlaying) animator.Play(clip.Name);
        if (isSteered) animator.Rate = x == 0 ? 7 : Math.Abs(x) > 0.5f ? 8 : 5;
    }

    SpriteClip? Find(string name) => animator!.Clips.FirstOrDefault(clip => clip.Name == name);
}
