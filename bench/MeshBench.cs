using System.Numerics;
using BenchmarkDotNet.Attributes;
using Engine;
using Varnhold.Skerrywar;

namespace Bench;

/// <summary>Soft normals for a terrain as large as an island's, whose quads share places but no vertices.</summary>
[MemoryDiagnoser]
public class MeshBench
{
    readonly Mesh terrain = new();

    [GlobalSetup]
    public void Build()
    {
        for (var x = 0; x < 100; x++)
            for (var z = 0; z < 100; z++) terrain.AddQuad(At(x, z), At(x, z + 1), At(x + 1, z + 1), At(x + 1, z));

        static Vertex At(int x, int z) => new(new Vector3(x, Noise.At(x * 0.1f, z * 0.1f) * 9, z));
    }

    [Benchmark]
    public void SoftNormalsOf20000Triangles() => terrain.SoftNormalsToTangents();
}
