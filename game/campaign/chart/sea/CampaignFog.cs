using Varnhold.Skerrywar.Chapter.Triangulation;

namespace Varnhold.Skerrywar.UI;

/// <summary>The clouds over all waters of a chart that the player doesn't know yet. They part where an island comes into sight.</summary>
public sealed class CampaignFog : CampaignComponent, ICampaignGenerator
{
    static readonly Material clouds = new(Shader.Named("chart-clouds"), "Clouds over the chart");

    CampaignTriangles triangles = null!;
    LevelSpawner levels = null!;

    /// <summary>How much of each level the clouds hide, 0 to 1.</summary>
    float[] hidden = [];

    public VertexListGraphic graphic { get; } = new() { Material = clouds, CatchesPointer = false };

    public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign)
    {
        (triangles, levels) = (campaign.GetBelow<CampaignTriangles>()!, campaign.GetBelow<LevelSpawner>()!);
        hidden = new float[campaign.levels.Count];
        foreach (var vertex in triangles.vertices) graphic.vertices.Add(new(vertex.position.WithZ(), default, vertex.position));
        yield return new("CampaignFog");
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
        if (isMoving) Cover();
    }

    void Cover()
    {
        for (var i = 0; i < triangles.vertices.Count; i++)
            graphic.vertices[i] = graphic.vertices[i] with { Uv1 = new(hidden[triangles.vertices[i].levelIndex], 0) };
        graphic.indices.Clear();
        for (var i = 0; i < triangles.triangles.Count; i += 3)
        {
            var corners = triangles.triangles.GetRange(i, 3);
            if (corners.Exists(corner => graphic.vertices[corner].Uv1.X > 0)) graphic.indices.AddRange(corners);
        }
        graphic.MarkVerticesDirty();
    }
}
