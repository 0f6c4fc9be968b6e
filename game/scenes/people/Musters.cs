using Proto;

namespace Varnhold.Skerrywar;

/// <summary>Draws up the squads that the player's heroes lead into a battle.</summary>
static class Musters
{
    /// <summary>The squad of a hero, ready to be copied, with his own looks. Making it takes too long for a frame.</summary>
    public static EnglishSquad Of(HeroDefinition hero)
    {
        var kind = hero.harbinger!.classJob switch
        {
            HeroClass.ARCHERY => SoldierKind.archer,
            HeroClass.INFANTRY => SoldierKind.swordsman,
            HeroClass.PIKEMEN => SoldierKind.spearman,
            _ => SoldierKind.militia,
        };
        hero.monoHero = Squads.Figure(hero, kind);
        var squad = Squads.English(kind, hero);

        // The first copy of each kind takes longest, so it is made here.
        foreach (var template in (Component[])[squad, squad.template.heroAgent, hero.monoHero.agent]) template.Object.Clone();
        return squad;
    }
}
