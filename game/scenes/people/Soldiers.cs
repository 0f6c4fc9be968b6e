using Proto;

namespace Varnhold.Skerrywar;

/// <summary>What a soldier fights with. The player can tell the kinds apart from afar. Only heroes have a sword and no shield.</summary>
enum SoldierKind { militia, swordsman, spearman, archer, shieldbearer }

/// <summary>The soldiers who defend the islands, as templates.</summary>
static class Soldiers
{
    const float heroSize = 1.2f;

    /// <summary>Place of the things that a hero carries in his hand.</summary>
    static readonly Vector3 handPlace = new(0, 0.2f, 0.1f);

    /// <summary>What rings with each step of soldiers of a rank: nothing of recruits, more and more mail from level 4, 7 and 10 on.</summary>
    static readonly string[] stepsByLevel =
        ["", "", "", "", .. Enumerable.Repeat("Sfx/Unit01/Mail1", 3), .. Enumerable.Repeat("Sfx/Unit01/Mail2", 3), "Sfx/Unit01/Mail3"];

    /// <summary>What the squad of a hero fights with.</summary>
    public static SoldierKind KindOf(HeroClass job) => job switch
    {
        HeroClass.ARCHERY => SoldierKind.archer,
        HeroClass.INFANTRY => SoldierKind.shieldbearer,
        HeroClass.PIKEMEN => SoldierKind.spearman,
        _ => SoldierKind.militia,
    };

    /// <summary>The soldiers of each class, the plainest first.</summary>
    public static readonly Dictionary<HeroClass, Lazy<Agent[]>> ofClasses =
        ((HeroClass[])[HeroClass.ARCHERY, HeroClass.INFANTRY, HeroClass.PIKEMEN]).ToDictionary(static job => job, static job =>
            new Lazy<Agent[]>(() => [Recruit(KindOf(job)), Veteran(KindOf(job), 2), Veteran(KindOf(job), 3)]));

    static Agent Veteran(SoldierKind kind, int rank) => Recruit(kind, look: $"defender-{kind}-{rank}");

    /// <param name="isHero">Whether he is the hero of such a squad. He has a sword, whatever his people fight with.</param>
    /// <param name="look">Name of the soldier's picture, if it isn't the usual one of his kind.</param>
    public static Agent Recruit(SoldierKind kind = SoldierKind.swordsman, bool isHero = false, string? look = null, BlowTimes? blow = null)
    {
        var agent = Figures.Build(look ?? (isHero ? "hero-standard" : $"defender-{kind}"),
            GameLayers.enBodies.number, isHero ? heroSize : 1, blow ?? BlowTimes.light);
        var person = agent.Object;
        person.Add(new EnglishFormationAgent());
        person.Add(new EnglishPatherAgent());
        person.Add(new AgentSelected());
        person.Add(new Selectable());
        person.Add(new Armor());
        person.Get<Body>()!.moveSoundLevelOverlay = stepsByLevel;
        person.Add(Banners.Ray());
        if (!isHero) person.Add(new Uniform());
        else
        {
            agent.baseScale = heroSize;    // the hero only looks larger; his body is no larger than others
            person.Add(new Standard());
            person.Child("Figure")!.Add(Banners.Flag(heroSize));
            var hand = new SceneObject("Hand");
            hand.Transform.LocalPosition = handPlace;
            person.Add(hand);
            person.Add(new MineLayerComponent { attachmentTransform = hand.Transform });
        }
        Train(agent, isHero ? SoldierKind.swordsman : kind);
        if (!isHero) return agent;
        Figures.AddHammer(agent);
        person.Add(new ThrowComponent { attachmentTransform = person.Get<MineLayerComponent>()!.attachmentTransform });
        return agent;
    }

    /// <summary>Gives each kind of soldiers its brain and its weapon.</summary>
    static void Train(Agent agent, SoldierKind kind)
    {
        var person = agent.Object;
        var strength = Strengths.Of(kind);
        strength.ApplyTo(agent);
        switch (kind)
        {
            case SoldierKind.archer:
                Marksmen.GiveBow(person, Missiles.arrow, Flights.arrow, Strengths.archer, "Sfx/English/Archer/LetLoose");
                return;
            case SoldierKind.spearman:
                var grip = new SceneObject("Grip");
                grip.Transform.LocalPosition = new(0, FigureClips.handAtHip.Y, 0);
                var drawn = Spear(person.Layer);
                person.Add(grip);
                person.Child("Figure/Picture")!.Add(drawn);
                person.Add(new Spear
                {
                    spearPivot = grip.Transform,
                    strikeOrigin = grip.Transform, drawnPivot = drawn.Transform,
                    attackSettings = strength.Blows(), rechargeTime = [Strengths.spearRecharge],
                });
                return;
        }
        Figures.AddSwing(agent);
        person.Add(strength.Sword());
        if (kind != SoldierKind.militia) person.Add(new PlungeAttackComponent());
        if (kind == SoldierKind.shieldbearer) Figures.AddShield(agent);
    }

    /// <summary>A spear in the hand that the picture of a spearman holds out. It is drawn along the pivot's forward axis.</summary>
    static SceneObject Spear(int layer)
    {
        var behindTheHand = new Vector3(0, -0.05f, 0.1f);    // behind the hand as the camera sees it
        var spear = new SceneObject("Spear", layer)
        {
            new SpriteRenderer(Pictures.Named("held-spear")) { Material = Figures.figure, Colour = Figures.unhurt }, new BatchedSprite(),
        };
        spear.Transform.LocalEuler = new(90, 0, 0);
        var pivot = new SceneObject("SpearPivot", layer) { spear };
        pivot.Transform.LocalPosition = new Vector3(FigureClips.handUp, 0) + behindTheHand;
        pivot.Transform.LocalEuler = new(-90, 0, 0);
        return pivot;
    }
}
