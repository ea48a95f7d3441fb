namespace Quendrix;

public partial class AudioControlBase : Behaviour;
