global using System.Collections;
global using System.Numerics;
global using Engine;
global using Xunit;
global using Words = Varnhold.Skerrywar.Words;

// The engine keeps one world a process, as the game does.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
