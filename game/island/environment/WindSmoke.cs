namespace Varnhold.Skerrywar;

/// <summary>The smoke of a burning house. It goes where the island's wind leads it: eight ways, traced once.</summary>
public sealed class WindSmoke : Component, IIslandFirstEnter, IIslandEnter, IIslandLeave
{
    /// <summary>The number of ways, and of steps on each.</summary>
    const int count = 8;

    /// <summary>How many puffs go each way, one after the other.</summary>
    const int puffsEachWay = 3;

    /// <summary>A point on a way, and how long the way has been up to there.</summary>
    readonly record struct PlumeSample(Vector3 position, float distance);

    static readonly ShaderId posTexId = "_PosTex", boundsMinId = "_Bounds_Min",
        boundsMaxId = "_Bounds_Max", totalDistanceId = "_TotalDistance", randomId = "_Random";

    static readonly Material material = new(Shader.Named("wind-smoke"), "Wind smoke");
    static readonly Stack<Texture> texturePool = [];
    static readonly Stack<Mesh> meshPool = [];

    readonly PropertyBlock propertyBlock = new();
    Texture? plumeTexture;

    MeshRenderer renderer => Object.GetOrAdd<MeshRenderer>();

    /// <summary>Sets a value of the smoke's shader, such as how hard the house burns.</summary>
    public void SetFloat(ShaderId id, float value)
    {
        propertyBlock.Set(id, value);
        renderer.SetProperties(propertyBlock);
    }

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        var step = new GenInfo("WindSmoke");
        var samples = new PlumeSample[count, count];
        Vector3 min = Transform.Position, max = min;
        var longest = 0f;
        for (var plume = 0; plume < count; plume++)
        {
            var upright = plume / (count - 1f);
            upright *= upright;
            var (position, distance) = (Transform.Position, 0f);
            for (var i = 0; i < count; i++)
            {
                samples[i, plume] = new(position, distance);
                // The smoke leaves the house upwards, and keeps away from walls and cliffs.
                var air = island.wind.SampleWind(position) + island.voxelSpace.GetNormalLinear(position).AsVector3()
                    + Vector3.UnitY * VectorUtility.Remap(distance, 0, 0.5f, 0.5f, 0);
                var way = Maths.Lerp(air * 0.5f, Vector3.UnitY * 0.3f, upright) * 0.7f;
                position += way;
                distance += way.Length();
                (min, max) = (Vector3.Min(min, position), Vector3.Max(max, position));
                yield return step;
            }
            longest = Math.Max(longest, distance);
        }
        (min, max) = (min - new Vector3(0.5f), max + new Vector3(0.5f));

        plumeTexture = texturePool.TryPop(out var pooled) ? pooled : new(count, count) { Name = "Plumes" };
        for (var x = 0; x < count; x++)
        {
            for (var y = 0; y < count; y++)
            {
                var place = VectorUtility.Remap(samples[x, y].position, min, max);
                plumeTexture[x, y] = new Colour(place.X, place.Y, place.Z, samples[x, y].distance / longest);
            }
            yield return step;
        }
        plumeTexture.Changed();
        propertyBlock.Set(posTexId, plumeTexture);
        propertyBlock.Set(boundsMinId, min);
        propertyBlock.Set(boundsMaxId, max);
        propertyBlock.Set(totalDistanceId, longest);
        propertyBlock.Set(randomId, Chance.Main.Float());
        renderer.SetProperties(propertyBlock);
        yield return step;
    }

    public IEnumerator<GenInfo> OnIslandEnter(Island island)
    {
        renderer.Material = material;
        renderer.Mesh ??= GetSmokeMesh();
        yield return new("WindSmoke");
    }

    public IEnumerator<GenInfo> OnIslandLeave(Island island)
    {
        if (renderer.Mesh is { } mesh) meshPool.Push(mesh);
        renderer.Mesh = null;
        yield return new("WindSmoke");
    }

    protected override void OnDestroy()
    {
        if (plumeTexture is not null) texturePool.Push(plumeTexture);
        plumeTexture = null;
    }

    /// <summary>
    /// The mesh of all puffs, which the shader sends on their ways. Each puff knows its way, how far ahead it is, and how it is turned.
    /// </summary>
    static Mesh GetSmokeMesh()
    {
        if (meshPool.TryPop(out var pooled)) return pooled;
        var chance = Chance.Main;
        var mesh = new Mesh { Name = "Smoke", Bounds = new(Vector3.UnitY, new(50)) };
        for (var puff = 0; puff < count * puffsEachWay; puff++)
        {
            var way = new Vector2((chance.Float() * 0.5f + puff % count) / count, (chance.Float() * 0.3f + puff / count) / puffsEachWay);
            var corner = Vector2.One.RotateDegrees(chance.Int(360));
            var luck = new Vector2(chance.Float(), chance.Float());
            var first = mesh.VertexCount;
            for (var i = 0; i < 4; i++)
            {
                mesh.Add(new(default, default, way) { Uv1 = corner, Uv2 = luck });
                corner = new(-corner.Y, corner.X);
            }
            mesh.AddTriangle(first, first + 1, first + 2);
            mesh.AddTriangle(first, first + 2, first + 3);
        }
        return mesh;
    }
}
