namespace Varnhold.Skerrywar;

/// <summary>What a battle adds to an island.</summary>
public sealed class Battlefield : Addition
{
    public Faction playerFaction = null!, enemyFaction = null!;
    public Raid raid = null!;

    /// <summary>Knows the places where squads can stand.</summary>
    public NavSpotter navSpotter = null!;
}

/// <summary>Whoever has an island finds what belongs to its battle there.</summary>
public static class IslandBattlefield
{
    extension(Island island)
    {
        Battlefield field => (Battlefield)(island.battlefield ??= new Battlefield());

        public Faction playerFaction
        {
            get => island.field.playerFaction;
            set => island.field.playerFaction = value;
        }

        public Faction enemyFaction
        {
            get => island.field.enemyFaction;
            set => island.field.enemyFaction = value;
        }

        public Raid raid
        {
            get => island.field.raid;
            set => island.field.raid = value;
        }

        public NavSpotter navSpotter
        {
            get => island.field.navSpotter;
            set => island.field.navSpotter = value;
        }
    }
}
