namespace Quendrix;

/// <summary>The animations that one skeleton of a scene goes through.</summary>
public sealed class animFrame : TaskPart
{
    public int skeleton_inx = -1;
    public string skeleton_name = "";
    public string[] anim_names = [];
    public cCrystal? oCrystal;

    public animFrame() { }

    public animFrame(Json o)
    {
        if (!o["skeleton_inx"].IsGiven()) return;
        skeleton_inx = o["skeleton_inx"].AsInt();
        skeleton_name = o["skeleton_name"].AsText();
        anim_names = o["animation_names"].EachText();
        if (o["crystal"].IsGiven()) oCrystal = new cCrystal(o["crystal"]);
    }

    /// <summary>The sparkle that invites to tap.</summary>
    public sealed class cCrystal(Json o)
    {
        public string name = o["name"].AsText();
        public bool after_frame = o["after_frame"].AsBool();
        public bool after_anim = o["after_anim"].AsBool();
        public float appearance_delay = o["app_delay"].AsFloat();
        public float disappearance_delay = o["dis_delay"].AsFloat();
        public float blinking_delay = o["blinking_delay"].AsFloat();
        public float blinking_time = o["blinking_time"].AsFloat();
        public bool do_pause = o["do_pause"].AsBool();
    }
}
