namespace Varnhold.Skerrywar;

/// <summary>Something that only a swordsman can do.</summary>
public abstract class SwordsmanComponent : AgentComponent
{
    Swordsman? swordsman;

    /// <summary>The swordsman on the same object.</summary>
    public Swordsman SwordsmanOf => swordsman.Alive() ?? (swordsman = Get<Swordsman>()!);
}
