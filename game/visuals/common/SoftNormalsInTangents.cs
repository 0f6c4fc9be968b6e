using System.Runtime.CompilerServices;

namespace Varnhold.Skerrywar;

/// <summary>Gives a mesh with hard edges soft normals besides, for outlines and soft light. See <see cref="SoftNormals"/>.</summary>
public sealed class SoftNormalsInTangents : Component
{
    /// <summary>The soft copies, found by the mesh they were made from and by themselves.</summary>
    static readonly ConditionalWeakTable<Mesh, Mesh> softMeshes = [];

    bool applied;

    protected override void OnStart()
    {
        if (!applied) Apply();
    }

    public void Apply()
    {
        applied = true;
        var renderer = GetAbove<MeshRenderer>()!;
        renderer.Mesh = GetSoftMesh(renderer.Mesh!);
    }

    public static void ApplyAll(Transform root)
    {
        foreach (var part in root.AllBelow<SoftNormalsInTangents>(inactive: true)) part.Apply();
    }

    /// <summary>The soft copy that all users of a mesh share. For a soft copy, that copy itself.</summary>
    public static Mesh GetSoftMesh(Mesh mesh)
    {
        if (softMeshes.TryGetValue(mesh, out var known)) return known;
        var soft = mesh.Copy();
        soft.Name = mesh.Name + " Soft";
        soft.SoftNormalsToTangents();
        softMeshes.Add(mesh, soft);
        softMeshes.Add(soft, soft);
        return soft;
    }
}
