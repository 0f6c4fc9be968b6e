namespace Engine;

/// <summary>Graphics that are drawn in one call: one material, one cut, and few textures.</summary>
sealed class Batch
{
    /// <summary>The names under which the standard shader finds its textures. Any other shader knows only the first.</summary>
    static readonly int[] places = [Shader.Id("_MainTex"), Shader.Id("_SecondTex"), Shader.Id("_ThirdTex"), Shader.Id("_FourthTex")];

    static readonly Shader standard = Shader.Named("interface");

    readonly List<BatchEntry> entries = [];
    readonly List<Texture> textures = [], lastTextures = [];
    MaterialVariant? variant;
    Rect reach;
    bool isChanged;

    public Mesh Mesh { get; } = new() { Name = "Interface" };

    public Material Material { get; private set; } = null!;

    /// <summary>The batch's textures, in the order of their places; empty if no graphic needs one.</summary>
    public IReadOnlyList<Texture> Textures => textures;

    /// <summary>The textures, as the shader gets them.</summary>
    public PropertyBlock Properties { get; } = new();

    /// <summary>The part of the screen that the batch keeps to, in pixels; null for all of it.</summary>
    public Rect? Cut { get; private set; }

    /// <summary>Empties the batch for another use. True if it will be drawn in another way than before.</summary>
    public bool Begin(Material material, Rect? cut)
    {
        entries.Clear();
        isChanged = false;
        lastTextures.Clear();
        lastTextures.AddRange(textures);
        textures.Clear();
        if (Material == material && Cut == cut) return false;
        (Material, Cut) = (material, cut);
        variant = StencilMaterials.Find(material);
        return true;
    }

    /// <summary>Hands the textures to the shader once all entries are there. True if they are others than before.</summary>
    public bool SettleTextures()
    {
        if (textures.SequenceEqual(lastTextures)) return false;
        for (var i = 0; i < places.Length; i++) Properties.Set(places[i], i < textures.Count ? textures[i] : Texture.White);
        return true;
    }

    /// <summary>
    /// Empties a batch that is not needed at the moment. It keeps its memory, but no materials or textures that somebody may want to be rid
    /// of.
    /// </summary>
    public void Rest()
    {
        entries.Clear();
        textures.Clear();
        lastTextures.Clear();
        (Material, Cut, variant) = (null!, null, null);
        Properties.ClearValues();
    }

    /// <summary>Takes over the values of the material, which may change at any time, into the variant of it that masks need.</summary>
    public void UpdateMaterial() => variant?.Update();

    /// <param name="texture">The texture that the graphic needs; null where any will do.</param>
    public bool Matches(Material material, Texture? texture, Rect? cut) =>
        Material == material && Cut == cut
        && (texture is null || textures.Contains(texture) || textures.Count < (material.Shader == standard ? places.Length : 1));

    public void Add(BatchEntry entry)
    {
        var added = entry.Item.Reach;
        reach = entries.Count == 0 ? added : Rect.Between(Vector2.Min(reach.Min, added.Min), Vector2.Max(reach.Max, added.Max));
        entries.Add(entry);
        var place = PlaceOf(entry.Texture);
        if (entry.texturePlace == place) return;
        entry.texturePlace = place;
        entry.revision = -1;
    }

    int PlaceOf(Texture? texture)
    {
        if (texture is null) return 0;
        var place = textures.IndexOf(texture);
        if (place >= 0) return place;
        textures.Add(texture);
        return textures.Count - 1;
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
                entry.texturePlace, tinted: entry.Kind == DrawingKind.Picture);
        }
    }
}
