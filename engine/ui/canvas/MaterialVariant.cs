namespace Engine;

/// <summary>A copy that has to look like its original.</summary>
sealed class MaterialVariant(Material copy, Material original)
{
    int values = -1, keywords = original.KeywordsVersion;

    /// <summary>Takes over what changed in the original since the last time.</summary>
    public void Update()
    {
        if (values != original.ValuesVersion)
        {
            values = original.ValuesVersion;
            copy.CopyValuesFrom(original);
        }
        if (keywords == original.KeywordsVersion) return;
        keywords = original.KeywordsVersion;
        foreach (var keyword in copy.Keywords.Where(k => k != StencilMaterials.MaskKeyword && !original.IsOn(k)).ToArray())
            copy.Switch(keyword, false);
        foreach (var keyword in original.Keywords) copy.Switch(keyword);
    }
}
