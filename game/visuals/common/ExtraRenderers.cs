using System.Runtime.CompilerServices;

namespace Varnhold.Skerrywar;

/// <summary>
/// Draws a mesh a second time, turned inside out and with other keywords of its material, such as the back of a sail.
/// </summary>
public sealed class ExtraRenderers : Component
{
    static readonly Dictionary<(Material, string), Material> materialVariants = [];
    static readonly ConditionalWeakTable<Mesh, Mesh> invertedMeshes = [];

    /// <summary>The keywords, parted by blanks.</summary>
    public string keywords = "";

    /// <summary>Whether the mesh is turned inside out.</summary>
    public bool invert = true;

    bool isSetUp;

    public MeshRenderer? extraRenderer { get; private set; }

    protected override void OnStart()
    {
        if (!isSetUp) SetUp();
    }

    /// <summary>Sets up all components of this kind below an object that was just made and is to be seen at once.</summary>
    public static void SetUpAll(Transform root)
    {
        foreach (var part in root.AllBelow<ExtraRenderers>(inactive: true)) part.SetUp();
    }

    public void SetUp()
    {
        isSetUp = true;
        if (GetAbove<MeshRenderer>() is not { Mesh: { } mesh, Material: { } material } source) return;
        var holder = Object;
        if (source.Object == Object) Object.Add(holder = new SceneObject(keywords, Object.Layer));
        extraRenderer = new(invert ? GetInvertedMesh(mesh) : mesh, GetMaterialVariant(material, keywords));
        holder.Add(extraRenderer);
    }

    /// <summary>The mesh turned inside out, with soft normals in its tangents. For an inverted mesh, that mesh itself.</summary>
    public static Mesh GetInvertedMesh(Mesh mesh)
    {
        if (invertedMeshes.TryGetValue(mesh, out var known)) return known;
        var inverted = SoftNormalsInTangents.GetSoftMesh(mesh).Copy();
        inverted.Name = mesh.Name + " Inverted";
        Mesh.FlipWinding(inverted.Indices);
        invertedMeshes.Add(mesh, inverted);
        invertedMeshes.Add(inverted, inverted);
        return inverted;
    }

    public static Material GetMaterialVariant(Material material, string keywords)
    {
        if (materialVariants.TryGetValue((material, keywords), out var known)) return known;
        var variant = material.Copy();
        variant.Name = material.Name + keywords;
        foreach (var keyword in keywords.Split(' ', StringSplitOptions.RemoveEmptyEntries)) variant.Switch(keyword);
        return materialVariants[(material, keywords)] = materialVariants[(variant, keywords)] = variant;
    }
}
