namespace Quendrix;

/// <summary>One animation that starts another.</summary>
public sealed class animBinding(Json o) : TaskPart
{
    public int skeleton_inx_caller = o["skeleton_inx_caller"].AsInt();
    public string anim_caller = o["anim_caller"].AsText();
    public float caller_delay = o["caller_delay"].AsFloat();
    public float called_delay = o["called_delay"].AsFloat();
    public int skeleton_inx_called = o["skeleton_inx_called"].AsInt();
    public string anim_called = o["anim_called"].AsText();
}
