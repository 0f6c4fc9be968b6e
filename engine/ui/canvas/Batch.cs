namespace Engine;

/// <summary>Graphics that are drawn in one call: they share a material, a texture and a cut.</summary>
sealed class Batch
{
    static readonly int mainTexture = Shader.Id("_MainTex");

    readonly List<BatchEntry> entries = [];
    MaterialVariant? variant;
    Rect reach;
    bool isChanged;

    public Mesh Mesh { get; } = new() { Name = "Interface" };

    public Material Material { get; private set; } = null!;

    public Texture Texture { get; private set; } = null!;

    /// <summary>The texture, as the shader gets it.</summary>
    public PropertyBlock Properties { get; } = new();

    /// <summary>The part of the screen that the batch keeps to, in pixels; null for all of it.</summary>
    public Rect? Cut { get; private set; }

    /// <summary>Empties the batch for another use. True if it will be drawn in another way than before.</summary>
    public bool Begin(Material material, Texture texture, Rect? cut)
    {
        entries.Clear();
        isChanged = false;
        if (Matches(material, texture, cut)) return false;
        (Material, Texture, Cut) = (material, texture, cut);
        variant = StencilMaterials.Find(material);
        Properties.Set(mainTexture, texture);
        return true;
    }

    /// <summary>
    /// Empties a batch that is not needed at the moment. It keeps its memory, but no materials or textures that somebody may want to be rid
    /// of.
    /// </summary>
    public void Rest()
    {
        entries.Clear();
        (Material, Texture, Cut, variant) = (null!, null!, null, null);
        Properties.ClearValues();
    }

    /// <summary>Takes over the values of the material, which may change at any time, into the variant of it that masks need.</summary>
    public void UpdateMaterial() => variant?.Update();

    public bool Matches(Material material, Texture texture, Rect? cut) => Material == material && Texture == texture && Cut == cut;

    public void Add(BatchEntry entry)
    {
        var added = entry.Item.Reach;
        reach = entries.Count == 0 ? added : Rect.Between(Vector2.Min(reach.Min, added.Min), Vector2.Max(reach.Max, added.Max));
        entries.Add(entry);
    }

    public bool Touches(Rect area)
    {
        if (!reach.Overlaps(area)) return false;
        foreach (var entry in entries)
            if (entry.Item.Reach.Overlaps(area)) return true;
        return false;
    }

    /// <summary>Brings the mesh up to date. Graphics that lie at their old place in it and look as before are not written again.</summary>
    public void Write()
    {
        int vertexCount = 0, indexCount = 0;
        foreach (var entry in entries)
        {
            if (entry.batch != this || entry.firstVertex != vertexCount || entry.firstIndex != indexCount)
                (entry.batch, entry.firstVertex, entry.firstIndex, entry.revision) = (this, vertexCount, indexCount, -1);
            isChanged |= entry.revision != entry.Item.Revision;
            vertexCount += entry.Item.VertexCount;
            indexCount += entry.Item.IndexCount;
        }
        if (!isChanged && vertexCount == Mesh.VertexCount && indexCount == Mesh.IndexCount) return;

        Mesh.Clear();   // keeps the memory and the vertices in it
        var vertices = Mesh.AddVertices(vertexCount);
        var indices = Mesh.AddIndices(indexCount);
        foreach (var entry in entries)
        {
            if (entry.revision == entry.Item.Revision) continue;
            entry.revision = entry.Item.Revision;
            entry.Item.Write(vertices.Slice(entry.firstVertex, entry.Item.VertexCount),
                indices.Slice(entry.firstIndex, entry.Item.IndexCount), entry.firstVertex,
                tinted: entry.Kind == DrawingKind.Picture);
        }
    }
}
