namespace Varnhold.Skerrywar;

/// <summary>Lights a soldier up in the hero's colour while his squad is chosen, and a little while the pointer is on it.</summary>
public sealed class AgentSelected : AgentComponent
{
    static readonly ShaderId selectionColor = "_SelectionColor", hover = "_Hover";

    static readonly PropertyBlock block = new();

    List<BatchedSprite> sprites = [];

    /// <summary>The agent's renderers that draw no sprites.</summary>
    List<MeshRenderer> renderers = [];

    protected override void Setup()
    {
        if (GetEnglishSquad() is not { } squad) return;
        var agent = GetAgent()!;
        sprites = agent.AllBelow<BatchedSprite>(inactive: true).FindAll(s => s != agent.groundBatch);    // shadows stay as they are
        renderers = agent.AllBelow<MeshRenderer>(inactive: true).FindAll(static r => r.Object.Parent?.Get<BatchedSprite>() is null);
        squad.selectedState.Bind(null, ApplySelection);
        squad.hoverState.Bind(null, ApplyHover);
    }

    protected override void OnDestroy()
    {
        if (GetEnglishSquad() is not { } squad) return;
        squad.selectedState.Unbind(null, ApplySelection);
        squad.hoverState.Unbind(null, ApplyHover);
    }

    void ApplySelection(float amount)
    {
        var colour = amount != 0 && GetEnglishSquad()?.hero is { } hero ? hero.color.WithAlpha(amount) : Colour.Clear;
        Apply(values => values.Set(selectionColor, colour));
    }

    void ApplyHover(float amount) => Apply(values => values.Set(hover, amount));

    void Apply(Action<PropertyBlock> change)
    {
        foreach (var renderer in renderers)
        {
            renderer.GetProperties(block);
            change(block);
            renderer.SetProperties(block);
        }
        foreach (var sprite in sprites)
        {
            change(sprite.propertyBlock);
            sprite.ApplyPropertyBlock();
        }
    }
}
