namespace Varnhold.Skerrywar;

/// <summary>Names a kind of upgrade that a parameter of a developers' command takes. Without it all kinds go.</summary>
[AttributeUsage(AttributeTargets.Parameter, AllowMultiple = true)]
public sealed class UpgradeTypeFilterAttribute(HeroUpgradeTypeEnum type) : Attribute
{
    public HeroUpgradeTypeEnum type { get; } = type;
}
