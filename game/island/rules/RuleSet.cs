namespace Varnhold;

/// <summary>Names sets of modules and says whether islands use them by default, whatever the sets say themselves.</summary>
[ByValue]
public sealed class RuleSet
{
    public List<RuleSettings> ruleSettings = [];

    [ByValue]
    public sealed class RuleSettings
    {
        public ModuleSet moduleSet = null!;
        public ModuleSet.DefaultState overrideMode;
    }
}
