namespace Engine;

/// <summary>Graphics that are drawn in one call: one material, one texture, one cut.</summary>
sealed class Batch
{
    static readonly int mainTexture = Shader.Id("_MainTex");

    readonly List<BatchEntry> entries = [];
    MaterialVariant? variant;
    Texture? needed;
    Rect reach;
    bool isChanged;

    public Mesh Mesh { get; } = new() { Name = "Interface" };

    public Material Material { get; private set; } = null!;

    public Texture Texture { get; private set; } = null!;

    /// <summary>The texture, as the shader gets it.</summary>
    public PropertyBlock Properties { get; } = new();

    /// <summary>Pixels of the screen that it keeps to.</summary>
    public Rect? Cut { get; private set; }

    /// <summary>Empties the batch for another use. True if it will be drawn in another way than before.</summary>
    public bool Begin(Material material, Rect? cut)
    {
        entries.Clear();
        isChanged = false;
        needed = null;
        if (Material == material && Cut == cut) return false;
        (Material, Cut) = (material, cut);
        variant = StencilMaterials.Find(material);
        return true;
    }

    /// <summary>Takes the texture that the entries need, once they are all there. True if it is another one than before.</summary>
    public bool SettleTexture()
    {
        var texture = needed ?? Texture.White;
        if (Texture == texture) return false;
        Texture = texture;
        Properties.Set(mainTexture, texture);
        return true;
    }

    /// <summary>Not needed at the moment: keeps its memory, but nothing that others may want to be rid of.</summary>
    public void Rest()
    {
        entries.Clear();
        (Material, Texture, Cut, variant, needed) = (null!, null!, null, null, null);
        Properties.ClearValues();
    }

    /// <summary>Materials may change at any time, their variants for masks follow here.</summary>
    public void UpdateMaterial() => variant?.Update();

    /// <param name="texture">None where any will do.</param>
    public bool Matches(Material material, Texture? texture, Rect? cut) =>
        Material == material && Cut == cut && (texture is null || needed is null || texture == needed);

    public void Add(BatchEntry entry)
    {
        var added = entry.Item.Reach;
        reach = entries.Count == 0 ? added : Rect.Between(Vector2.Min(reach.Min, added.Min), Vector2.Max(reach.Max, added.Max));
        entries.Add(entry);
        needed ??= entry.Texture;
    }

    public bool Touches(Rect area)
    {
        if (!reach.Overlaps(area)) return false;
        foreach (var entry in entries)
            if (entry.Item.Reach.Overlaps(area)) return true;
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
            isChanged |= entry.revision != entry.Item.Revision;
            vertexCount += entry.Item.VertexCount;
            indexCount += entry.Item.IndexCount;
        }
        if (!isChanged && vertexCount == Mesh.VertexCount && indexCount == Mesh.IndexCount) return;

        Mesh.Clear();   // keeps the memory and what stands in it
        var vertices = Mesh.AddVertices(vertexCount);
        var indices = Mesh.AddIndices(indexCount);
        foreach (var entry in entries)
        {
            if (entry.revision == entry.Item.Revision) continue;
            entry.revision = entry.Item.Revision;
            entry.Item.Write(vertices.Slice(entry.firstVertex, entry.Item.VertexCount), indices.Slice(entry.firstIndex, entry.Item.IndexCount), entry.firstVertex, tinted: entry.Kind == DrawingKind.Picture);
        }
    }
}
