namespace Varnhold.Skerrywar.Server;

/// <summary>What a won or skipped battle brings. It waits until the player takes it, once or several times over.</summary>
sealed class Spoils : Kept
{
    public int island;
    public List<Thing> things = [];
}
