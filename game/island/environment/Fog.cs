namespace Varnhold.Skerrywar;

/// <summary>The mist around an island. Its outer radius is as far as anything of the island reaches.</summary>
public sealed class Fog : IslandComponent, IIslandAwake, IIslandEnter
{
    static readonly ShaderId minRadId = "_FogMinRad", maxRadId = "_FogMaxRad", reachId = "_FogReach";

    public CapsuleCollider? fogCollider;

    /// <summary>The shreds of mist, which lie on a ring of radius 1.</summary>
    public ParticleEffect? fogParticles;

    // Radii as multiples of half the island's diagonal

    public float innerRadiusScale = 0.5f, innerRadiusOffset = 1;
    public float outerRadiusScale = 1.2f, outerRadiusOffset = 2;

    public float innerRadius { get; private set; }

    /// <summary>The radius at which the fog is closed.</summary>
    public float outerRadius { get; private set; } = 9;

    public void OnIslandAwake(Island island) => FitToIsland(island.size);

    public void FitToIsland(Vector3 size)
    {
        var half = new Vector2(size.X, size.Z).Length() / 2;
        outerRadius = half * outerRadiusScale + outerRadiusOffset;
        innerRadius = half * innerRadiusScale + innerRadiusOffset;
        if (fogCollider is not null) fogCollider.Radius = outerRadius;
        if (fogParticles is not null) fogParticles.Transform.LocalScale = new(innerRadius, innerRadius, 1);
    }

    public IEnumerator<GenInfo> OnIslandEnter(Island island)
    {
        Shader.Globals.Set(minRadId, innerRadius);
        Shader.Globals.Set(maxRadId, outerRadius);
        Shader.Globals.Set(reachId, new Vector4(innerRadius, outerRadius, 0, 0));
        yield return new("Fog");
    }
}
