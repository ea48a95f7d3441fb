namespace Quendrix;

public partial class AudioSoundControl : Behaviour;
