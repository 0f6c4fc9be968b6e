using Varnhold.Skerrywar.WorldEnvironment;

namespace Varnhold.Skerrywar;

/// <summary>All the dust that is thrown up in a battle, as one mesh. Its shader moves each puff from where and when it rose.</summary>
public sealed class DustParticles : Singleton<DustParticles>, IslandGameplayManager.IAwake, IslandGameplayManager.IWipeIsland
{
    const int quads = 256, half = quads / 2;

    /// <summary>A moment so long ago that no puff could still be seen.</summary>
    const float longAgo = -10;

    public MeshRenderer dustRenderer = null!;

    Mesh dustMesh = null!;
    int emitCount;
    bool dirty;

    /// <summary>Throws up a puff. Without a battle nobody sees it.</summary>
    /// <param name="velocity">The speed of the puff, in units a second.</param>
    public static void Emit(Vector3 position, Vector3 velocity = default)
    {
        if (HasInstance && Instance.dustMesh is not null) Instance.Write(position, velocity);
    }

    public void OnAwake(IslandGameplayManager manager)
    {
        dustMesh = new() { Name = "Dust" };
        ReadOnlySpan<Vector2> corners = [new(1, 1), new(1, -1), new(-1, -1), new(-1, 1)];
        for (var q = 0; q < quads; q++)
        {
            // By these coordinates the shader tells one puff from another, and the two halves of the puffs apart.
            var variation = new Vector2((Chance.Main.Float() + (q < half ? 0 : 1)) / 2, Chance.Main.Float());
            foreach (var corner in corners) dustMesh.Add(new Vertex(default, default, corner) { Uv1 = variation });
            dustMesh.AddTriangle(4 * q, 4 * q + 1, 4 * q + 2);
            dustMesh.AddTriangle(4 * q + 2, 4 * q + 3, 4 * q);
        }
        dustMesh.Bounds = new(default, new(50));
        dustRenderer.Mesh = dustMesh;
        Clear();
    }

    public void OnWipe(Island island) => Clear();

    public void Clear()
    {
        foreach (ref var vertex in dustMesh.Vertices) vertex.Tangent = new(0, 0, 0, longAgo);
        dustMesh.Changed();
        emitCount = 0;
        dirty = false;
    }

    void Write(Vector3 position, Vector3 velocity)
    {
        // Two of three puffs go to the first half, so that those in the second one are replaced later and last longer.
        var quad = emitCount % 3 == 0 ? half + emitCount / 3 % half : 2 * emitCount / 3 % half;
        foreach (ref var vertex in dustMesh.Vertices.Slice(4 * quad, 4))
            (vertex.Position, vertex.Tangent) = (position, new(velocity, WorldWind.Instance.windTime));
        emitCount++;
        dirty = true;
    }

    protected override void OnLateUpdate()
    {
        if (!dirty) return;
        dirty = false;
        dustMesh.Changed();
    }
}
