namespace Quendrix.Models.Tasks;

/// <summary>A task with skeletons that move when they are tapped, or when another one did.</summary>
public abstract class TaskWithSkeletons : TaskWithResult
{
    public animGroup[] animGroups = [];
    public animBinding[] animBindings = [];
    public animFrame[] animFrames = [];
    public float crystal_blinking_delay;
    public bool crystal_show_onend;

    protected void ReadSkeletons(Json skel, string framesKey = "skeletons")
    {
        animGroups = skel["animation_onclick"].Each(group => new animGroup(group));
        animBindings = skel["animation_binding"].Each(binding => new animBinding(binding));
        animFrames = skel[framesKey].Each(frame => new animFrame(frame));
        crystal_blinking_delay = skel["crystal_blinking_delay"].AsFloat();
        crystal_show_onend = skel["crystal_show_onend"].AsBool();
    }
}
