namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>Names the squad that the raiders of all tokens below it make.</summary>
public sealed class RaidSquadDef : Component
{
    public Squad? squad;
}
