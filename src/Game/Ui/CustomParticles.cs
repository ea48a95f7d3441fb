namespace Quendrix;

public partial class CustomParticles : Behaviour;
