using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Copies of materials that differ from them by their stencil only: one for each stencil, shared by all graphics that need it.
/// </summary>
public static class StencilMaterials
{
    /// <summary>Makes a shader leave out what is see-through, so that a mask has the shape of its picture.</summary>
    public const string MaskKeyword = "_MASK";

    static readonly ConditionalWeakTable<Material, List<Material>> variants = [];
    static readonly ConditionalWeakTable<Material, MaterialVariant> byMaterial = [];

    /// <summary>The material with a stencil of its own. It goes on following the original's values.</summary>
    public static Material With(this Material material, Stencil stencil) => VariantOf(material, stencil, isMark: false, isInvisible: false);

    /// <summary>A variant of the material that draws nothing but into the stencil buffer.</summary>
    /// <param name="isMark">Whether it marks only where the picture is opaque, and not all over its rectangle.</param>
    internal static Material With(this Material material, Stencil stencil, bool isMark) =>
        VariantOf(material, stencil, isMark, isInvisible: true);

    static Material VariantOf(Material material, Stencil stencil, bool isMark, bool isInvisible)
    {
        var known = variants.GetOrCreateValue(material);
        foreach (var variant in known)
            if (variant.Stencil == stencil && variant.IsInvisible == isInvisible) return variant;
        var made = material.Copy();
        made.Stencil = stencil;
        made.IsInvisible = isInvisible;
        if (isMark) made.Switch(MaskKeyword);
        known.Add(made);
        byMaterial.Add(made, new(made, material));
        return made;
    }

    /// <summary>The variant that a material is; null for a material that is no such copy.</summary>
    internal static MaterialVariant? Find(Material material) => byMaterial.TryGetValue(material, out var variant) ? variant : null;
}
