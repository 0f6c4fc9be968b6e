namespace Varnhold.Skerrywar;

/// <summary>Squads, as templates, and the heroes who lead them.</summary>
static class Squads
{
    public static EnglishSquad English()
    {
        MeshRenderer pathEnd = new() { Material = Marks.end }, path = new() { Material = Marks.route };
        var squad = new EnglishSquad { template = new() { Name = "Militia", heroAgent = Soldiers.Recruit(isHero: true) } };
        _ = new SceneObject("Squad")
        {
            squad, new EnglishSquadDifficulty(), new SquadUpgradeManager(), new EnglishPatherSquad(), new NavSpotFormationSquad(),
            new EnglishPatherVisualizer { pathEnd = pathEnd, path = path }, new NavSpotController(),
            new SceneObject("End") { pathEnd }, new SceneObject("Path") { path },
        };
        return squad;
    }

    public static Squad Raiders()
    {
        var squad = new Squad();
        _ = new SceneObject("Raiders") { squad };
        return squad;
    }

    public static HeroDefinition Hero(int id, Colour cloth, Colour shade, SoldierKind kind = SoldierKind.swordsman)
    {
        var part = Banners.Part(cloth, shade);
        var soldier = Soldiers.Recruit(kind);
        soldier.GetBelow<SpriteAnimator>(inactive: true)!.partSprite = part;
        var looks = new MonoHero { agent = soldier, agentSpriteHero = part, agentSpriteMinion = part, flag = Banners.Emblem(id) };
        _ = new SceneObject("Hero") { looks };
        return new(id) { color = cloth, monoHero = looks };
    }
}
