using Quendrix.Tests;
using Xunit.Sdk;
using Xunit.v3;

// Much of the game is one for the whole program.
[assembly: Parallelization(Mode = ParallelMode.None)]
[assembly: AssemblyFixture(typeof(UnpackedLessons))]
