namespace Varnhold.Skerrywar;

/// <summary>Draws up the squads that the player's heroes lead into a battle.</summary>
static class Musters
{
    /// <summary>The squad of a hero, ready to be copied. Making it takes too long for a frame.</summary>
    public static EnglishSquad Of(HeroDefinition hero)
    {
        var squad = Squads.English(Soldiers.KindOf(hero.harbinger!.classJob), hero);

        // The first copy of each kind takes longest, so it is made here.
        foreach (var template in (Component[])[squad, squad.template.heroAgent]) template.Object.Clone();
        return squad;
    }
}
