namespace Varnhold.Skerrywar;

/// <summary>A hero of the player's with the soldiers.</summary>
public sealed class EnglishSquad : Squad
{
    [NotCloned] public Agent? HeroAgent;
}
