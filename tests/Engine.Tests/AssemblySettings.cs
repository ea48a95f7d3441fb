using Xunit;
using Xunit.Sdk;
using Xunit.v3;

// The scene is one for the whole program.
[assembly: Parallelization(Mode = ParallelMode.None)]
