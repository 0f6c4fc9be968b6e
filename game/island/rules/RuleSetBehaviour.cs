namespace Varnhold;

/// <summary>Switches sets of modules on and off for a whole library, as long as it stands in it.</summary>
public sealed class RuleSetBehaviour : ModuleProcessor
{
    public RuleSet ruleSet = new();

    public override void PostProcessModules(Module[] modules)
    {
        foreach (var setting in ruleSet.ruleSettings)
        {
            if (setting.moduleSet.IsAlive()) setting.moduleSet.defaultState = setting.overrideMode;
            else Log.Error($"{this} names a set that is not there");
        }
    }
}
