namespace Varnhold.Skerrywar;

/// <summary>Lets the squad leap off a cliff onto enemies who stand below.</summary>
public sealed class PlungeAttackAbility : NavSpotTargetableAbility
{
    /// <summary>Strength of the leap at one level.</summary>
    /// <param name="maxHeight">Greatest height of the cliff.</param>
    /// <param name="explosion">The blast where one of them lands. The hero's own strength comes on top.</param>
    public readonly record struct Settings(float maxHeight, ExplosionDef explosion);

    /// <summary>Soldiers who are further than this from the hero, on the ground, stay behind.</summary>
    const float reach = 3;

    /// <summary>Seconds between the first and the last soldier to leap.</summary>
    const float longestDelay = 0.6f;

    /// <summary>Width of the ground on which the squad comes down, and how much nearer to the cliff than the target it does so.</summary>
    const float breadth = 0.5f, shortfall = 0.1f;

    /// <summary>Share of the hero's own damage and stun that each landing adds.</summary>
    const float heroDamage = 0.052f, heroStun = 2;

    static readonly AudioEventReference usualJumpSound = "Sfx/English/Jump";

    /// <summary>How far the soldiers miss their places for each unit of height.</summary>
    public float landPositionError = 0.3f;

    /// <summary>Seconds after which the squad is free again even if nobody has landed.</summary>
    public float timeout = 4;

    /// <summary>The settings by the level of the ability.</summary>
    public Settings[] levelSettings = new Settings[3];

    IProjectileSolver jumpSolver = null!;
    ExplosionDef levelExplosion = null!;

    protected override void Initialise()
    {
        base.Initialise();
        jumpSolver = Get<IProjectileSolver>()!;
        var (maxHeight, explosion) = levelSettings[level];
        Get<CliffDropTargeter>()!.maxDropHeight = maxHeight;
        levelExplosion = (ExplosionDef)explosion.Copy();
        if (squad.HeroAgent?.Get<Swordsman>() is not { } hero) return;
        levelExplosion.damage += hero.DamageAtLevel * heroDamage;
        levelExplosion.maxStun += hero.StunAtLevel * heroStun;
    }

    protected override void ApplyToTarget(NavSpot from, NavSpot to)
    {
        var (goal, drop) = (to.Transform.Position, from.Transform.Position.Y - to.Transform.Position.Y);
        var (nearest, farthest) = (float.MaxValue, 0f);
        foreach (var agent in squad.agents)
        {
            if (Distance(agent) is not (var distance and <= reach)) continue;
            (nearest, farthest) = (Math.Min(nearest, distance), Math.Max(farthest, distance));
        }

        foreach (var agent in squad.agents)
        {
            if (Distance(agent) is not (var distance and <= reach) || agent.Get<PlungeAttackComponent>() is not { } plunge) continue;
            var slot = squad.NormalizedOffset(agent).Flatten();
            var land = to.navPos.worldPosition + slot * breadth + Chance.Main.InUnitSphere() * (landPositionError * drop);
            var landing = to.navPos;
            landing.worldPosition = Maths.MoveTowards(land, agent.worldPosition, shortfall);
            var delay = VectorUtility.Remap(distance, nearest, farthest, 0, longestDelay);
            plunge.StartPlunge(landing, slot, jumpSolver, levelExplosion, JumpSound(agent), delay);
            plunge.finished -= FinishIfActive;
            plunge.finished += FinishIfActive;
        }
        SquadOrders.MoveOrDisplace(squad, to, drawRoute: false);
        CancelCall(FinishIfActive);
        CallAfter(FinishIfActive, timeout);

        float Distance(Agent agent) => (agent.worldPosition - goal).GroundLength();
    }

    AudioEventReference JumpSound(Agent agent) =>
        agent == squad.HeroAgent && squad.hero?.voice is { } voice ? voice.plungeJumpSounds.ClampedAt(level) : usualJumpSound;

    void FinishIfActive()
    {
        if (IsActive) Finish();
    }
}
