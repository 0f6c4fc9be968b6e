namespace Varnhold;

/// <summary>Names sets of modules and the mode that somebody wants them to have, to be shown beside the library.</summary>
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
