using Varnhold.Skerrywar.Chapter.Triangulation;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The clouds over all waters of a chart that the player doesn't know yet. They part around an island that comes into sight. How thick they
/// are is painted into a small picture of the whole map whenever that changes, and their shader reads it.
/// </summary>
public sealed class CampaignFog : CampaignComponent, ICampaignGenerator, ICampaignDestroy
{
    /// <summary>The picture's height in pixels. It is as wide as the map is long.</summary>
    const int rows = 32;

    /// <summary>How far the picture reaches beyond the map, and an island's own piece of sky beyond it, in units of the map.</summary>
    const float aroundMap = 10, aroundIsland = 3;

    static readonly int cloudOffsetId = Shader.Id("_CloudOffset");

    static readonly Material clouds = new(Shader.Named("chart-clouds"), "Clouds over the chart"),
        thickness = new Material(Shader.Named("plain"), "Thickness of the clouds").Switch("_BLENDED");

    readonly DrawList fogCommands = new();
    readonly Mesh cloudMesh = new() { Name = "CloudMesh" };

    /// <summary>For each corner of <see cref="cloudMesh"/>, the level whose sky it belongs to.</summary>
    readonly List<int> vertexLevels = [];

    CampaignTriangles triangles = null!;
    LevelSpawner levels = null!;
    RenderTexture? fogTexture;

    /// <summary>How much of each level the clouds hide, 0 to 1.</summary>
    float[] hidden = [];

    public VertexListGraphic graphic { get; } = new() { Material = clouds, CatchesPointer = false };

    public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign)
    {
        (triangles, levels) = (campaign.GetBelow<CampaignTriangles>()!, campaign.GetBelow<LevelSpawner>()!);
        hidden = new float[campaign.levels.Count];
        foreach (var vertex in triangles.vertices) AddCorner(vertex.position, vertex.levelIndex, Colour.Black);
        triangles.triangles.CopyTo(cloudMesh.AddIndices(triangles.triangles.Count));
        for (var i = 0; i < campaign.levels.Count; i++) AddDisc(campaign.levels[i], i);

        var area = campaign.rect.Grown(aroundMap);
        fogTexture = new(Math.Max(rows, Maths.ClosestPowerOfTwo((int)(area.Width / area.Height * rows))), rows) { Name = "Clouds" };
        fogCommands.SetTarget(fogTexture).Clear(Colour.Clear)
            .SetProjection(Matrix4x4.Identity,
                Matrix4x4.CreateOrthographicOffCenterLeftHanded(area.X, area.Max.X, area.Y, area.Max.Y, -1, 1))
            .Draw(cloudMesh, Matrix4x4.Identity, thickness);
        graphic.texture = fogTexture;
        foreach (var vertex in triangles.vertices)
            graphic.vertices.Add(new(vertex.position.WithZ(), default, vertex.position)
            {
                Uv1 = (vertex.position - area.Min) / area.Size, Uv2 = Vector2.One / area.Size,
            });
        yield return new("CampaignFog");
    }

    /// <summary>Puts a disc around an island, which fades out towards its rim.</summary>
    void AddDisc(LevelNode level, int index)
    {
        const int corners = 6;
        var (middle, first) = (level.mapPosition, cloudMesh.VertexCount);
        AddCorner(middle, index, Colour.Black);
        for (var i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners);
            AddCorner(middle + new Vector2(sin, cos) * (level.outerRadius + aroundIsland), index, Colour.Clear);
            cloudMesh.AddTriangle(first, first + 1 + i, first + 1 + (i + 1) % corners);
        }
    }

    void AddCorner(Vector2 place, int level, Colour colour)
    {
        cloudMesh.Add(new(place.WithZ(), default, default, colour));
        vertexLevels.Add(level);
    }

    protected override void OnLateUpdate()
    {
        if (!graphic.IsRunning) return;
        var isMoving = false;
        for (var i = 0; i < hidden.Length; i++)
        {
            var now = 1 - levels.spawnedLevels[i].shown;
            isMoving |= now != hidden[i];
            hidden[i] = now;
        }
        if (isMoving) Render();
    }

    void Render()
    {
        var sum = 0f;
        for (var i = 0; i < vertexLevels.Count; i++)
        {
            ref var colour = ref cloudMesh.Vertices[i].Colour;
            colour = colour with { R = (byte)(hidden[vertexLevels[i]] * byte.MaxValue) };
            sum += hidden[vertexLevels[i]];
        }
        cloudMesh.Changed();
        fogCommands.Execute();
        Shader.Globals.Set(cloudOffsetId, sum);    // clouds draw back as they part

        graphic.indices.Clear();
        for (var i = 0; i < triangles.triangles.Count; i += 3)
        {
            var corners = triangles.triangles.GetRange(i, 3);
            if (corners.Exists(corner => hidden[vertexLevels[corner]] > 0)) graphic.indices.AddRange(corners);
        }
        graphic.MarkVerticesDirty();
    }

    public void OnCampaignDestroy(Campaign campaign) => fogTexture?.Release();    // the map may not have come so far
}
