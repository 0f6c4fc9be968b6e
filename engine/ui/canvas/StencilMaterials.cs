using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Copies of materials that differ by their stencil only: one for each wish, shared by all who have it.</summary>
public static class StencilMaterials
{
    sealed class Origin(Material material)
    {
        public readonly Material material = material;
        public int values = -1, keywords = -1;
    }

    static readonly ConditionalWeakTable<Material, List<Material>> variants = [];
    static readonly ConditionalWeakTable<Material, Origin> origins = [];

    /// <summary>The material with a stencil of its own. It goes on following the original's values.</summary>
    public static Material With(this Material material, Stencil stencil) => With(material, stencil, isMark: false, isInvisible: false);

    /// <param name="isMark">Leaves its mark only where the picture is really there.</param>
    internal static Material With(this Material material, Stencil stencil, bool isMark, bool isInvisible)
    {
        var known = variants.GetOrCreateValue(material);
        foreach (var variant in known)
            if (variant.Stencil == stencil && variant.IsInvisible == isInvisible) return variant;
        var made = material.Copy();
        made.Stencil = stencil;
        made.IsInvisible = isInvisible;
        if (isMark) made.Switch("_MASK");
        known.Add(made);
        origins.Add(made, new(material));
        return made;
    }

    /// <summary>Takes over what changed in the original of a variant since the last time; other materials stay as they are.</summary>
    internal static void Update(Material variant)
    {
        if (!origins.TryGetValue(variant, out var origin)) return;
        var original = origin.material;
        if (origin.values != original.ValuesVersion)
        {
            origin.values = original.ValuesVersion;
            variant.CopyValuesFrom(original);
        }
        if (origin.keywords == original.KeywordsVersion) return;
        origin.keywords = original.KeywordsVersion;
        foreach (var keyword in variant.Keywords.Where(k => k != "_MASK" && !original.IsOn(k)).ToArray()) variant.Switch(keyword, false);
        foreach (var keyword in original.Keywords) variant.Switch(keyword);
    }
}
