namespace Quendrix;

public partial class OrientationHandler : Behaviour;
