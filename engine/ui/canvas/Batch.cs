namespace Engine;

/// <summary>One drawing of a graphic, and where its vertices lie in the canvas's meshes.</summary>
sealed class BatchEntry
{
    public CanvasItem item = null!;

    /// <summary>The sorting order of its canvas, and its place in the order of the tree.</summary>
    public int order, place;

    public Batch? batch;
    public int firstVertex, firstIndex, revision;

    /// <summary>Not the graphic itself, but the end of the mask that it is.</summary>
    public bool IsEnding { get; init; }
}

/// <summary>Graphics that are drawn in one call: one material, one texture, one cut.</summary>
sealed class Batch
{
    readonly List<BatchEntry> entries = [];
    Rect reach;
    bool isChanged;

    public Mesh Mesh { get; } = new() { Name = "Interface" };

    public Material Material { get; private set; } = null!;

    public Texture Texture { get; private set; } = null!;

    /// <summary>Pixels of the screen that it keeps to.</summary>
    public Rect? Cut { get; private set; }

    /// <summary>Empties the batch for another use. True if it will be drawn in another way than before.</summary>
    public bool Begin(Material material, Texture texture, Rect? cut)
    {
        entries.Clear();
        isChanged = false;
        if (Matches(material, texture, cut)) return false;
        (Material, Texture, Cut) = (material, texture, cut);
        return true;
    }

    public bool Matches(Material material, Texture texture, Rect? cut) => Material == material && Texture == texture && Cut == cut;

    public void Add(BatchEntry entry)
    {
        var added = entry.item.Reach;
        reach = entries.Count == 0 ? added : Rect.Between(Vector2.Min(reach.Min, added.Min), Vector2.Max(reach.Max, added.Max));
        entries.Add(entry);
    }

    public bool Touches(Rect area)
    {
        if (!reach.Overlaps(area)) return false;
        foreach (var entry in entries)
            if (entry.item.Reach.Overlaps(area)) return true;
        return false;
    }

    /// <summary>Brings the mesh up to date. What lies at its old place and looks as before is not written again.</summary>
    public void Write()
    {
        int vertexCount = 0, indexCount = 0;
        foreach (var entry in entries)
        {
            if (entry.batch != this || entry.firstVertex != vertexCount || entry.firstIndex != indexCount)
                (entry.batch, entry.firstVertex, entry.firstIndex, entry.revision) = (this, vertexCount, indexCount, -1);
            isChanged |= entry.revision != entry.item.Revision;
            vertexCount += entry.item.VertexCount;
            indexCount += entry.item.IndexCount;
        }
        if (!isChanged && vertexCount == Mesh.VertexCount && indexCount == Mesh.IndexCount) return;

        Mesh.Clear();   // keeps the memory and what stands in it
        var vertices = Mesh.AddVertices(vertexCount);
        var indices = Mesh.AddIndices(indexCount);
        foreach (var entry in entries)
        {
            if (entry.revision == entry.item.Revision) continue;
            entry.revision = entry.item.Revision;
            entry.item.Write(vertices.Slice(entry.firstVertex, entry.item.VertexCount), indices.Slice(entry.firstIndex, entry.item.IndexCount), entry.firstVertex);
        }
    }
}
