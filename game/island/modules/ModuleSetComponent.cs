namespace Varnhold;

/// <summary>Something that stands beside a set of modules and concerns it.</summary>
public abstract class ModuleSetComponent : Component
{
    ModuleSet? found;

    public ModuleSet moduleSet =>
        found = found.Alive() ?? Get<ModuleSet>() ?? throw new InvalidOperationException($"{this} has no module set beside it");
}
