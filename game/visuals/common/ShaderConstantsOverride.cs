namespace Varnhold.Skerrywar;

/// <summary>Changes shared values of the shaders while it is on.</summary>
public sealed class ShaderConstantsOverride : Component
{
    public ShaderConstants.Modifier[] modifiers = [];

    /// <summary>How much of the values counts, 0 to 1.</summary>
    public float weight = 1;

    protected override void OnEnable()
    {
        ApplyWeight();
        ShaderConstants.Instance.activeModifiers.AddRange(modifiers);
    }

    protected override void OnUpdate() => ApplyWeight();

    void ApplyWeight()
    {
        foreach (var modifier in modifiers) modifier.alpha = weight;
    }

    protected override void OnDisable()
    {
        if (!ShaderConstants.HasInstance) return;
        foreach (var modifier in modifiers) ShaderConstants.Instance.activeModifiers.Remove(modifier);
    }
}
