namespace Engine;

/// <summary>Graphics that are drawn in one call: one material, one cut, and few textures.</summary>
sealed class Batch
{
    /// <summary>Where the standard shader finds its textures. Any other one knows only the first.</summary>
    static readonly int[] places = [Shader.Id("_MainTex"), Shader.Id("_SecondTex"), Shader.Id("_ThirdTex"), Shader.Id("_FourthTex")];

    static readonly Shader standard = Shader.Named("interface");

    readonly List<BatchEntry> entries = [];
    readonly List<Texture> textures = [], lastTextures = [];
    MaterialVariant? variant;
    Rect reach;
    bool isChanged;

    public Mesh Mesh { get; } = new() { Name = "Interface" };

    public Material Material { get; private set; } = null!;

    /// <summary>In the order of their places; none if nothing needs one.</summary>
    public IReadOnlyList<Texture> Textures => textures;

    /// <summary>The textures, as the shader gets them.</summary>
    public PropertyBlock Properties { get; } = new();

    /// <summary>Pixels of the screen that it keeps to.</summary>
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

    /// <summary>Hands on the textures once all entries are there. True if they are others than before.</summary>
    public bool SettleTextures()
    {
        if (textures.SequenceEqual(lastTextures)) return false;
        for (var i = 0; i < places.Length; i++) Properties.Set(places[i], i < textures.Count ? textures[i] : Texture.White);
        return true;
    }

    /// <summary>Not needed at the moment: keeps its memory, but nothing that others may want to be rid of.</summary>
    public void Rest()
    {
        entries.Clear();
        textures.Clear();
        lastTextures.Clear();
        (Material, Cut, variant) = (null!, null, null);
        Properties.ClearValues();
    }

    /// <summary>Materials may change at any time, their variants for masks follow here.</summary>
    public void UpdateMaterial() => variant?.Update();

    /// <param name="texture">None where any will do.</param>
    public bool Matches(Material material, Texture? texture, Rect? cut) =>
        Material == material && Cut == cut && (texture is null || textures.Contains(texture) || textures.Count < (material.Shader == standard ? places.Length : 1));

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
            entry.Item.Write(vertices.Slice(entry.firstVertex, entry.Item.VertexCount), indices.Slice(entry.firstIndex, entry.Item.IndexCount), entry.firstVertex, entry.texturePlace, tinted: entry.Kind == DrawingKind.Picture);
        }
    }
}
