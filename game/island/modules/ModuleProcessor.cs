namespace Varnhold;

/// <summary>Takes part when the library of modules is built.</summary>
public abstract class ModuleProcessor : Component
{
    /// <summary>The second pass over all modules of the library.</summary>
    public virtual void PostProcessModules(Module[] modules) { }

    /// <summary>The first pass over all modules of the library.</summary>
    public virtual void ProcessModules(Module[] modules) { }
}
