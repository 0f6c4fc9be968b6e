namespace Varnhold.Skerrywar;

/// <summary>Lets one archer shoot his part of a volley: arrow after arrow, each a little further.</summary>
public sealed class ArcheryFocusComponent : ChildComponent<Archery>
{
    /// <summary>Strength of the volley at one level.</summary>
    /// <param name="trajectoryCalculator">Knows how the arrows fly.</param>
    /// <param name="ammo">Arrows for each archer.</param>
    /// <param name="attackSettings">Added to the strength of the archer's arrows.</param>
    public record struct Settings(TrajectoryUtility trajectoryCalculator, int ammo, AttackSettings attackSettings);

    /// <summary>Seconds to draw the bow, and from one arrow to the next.</summary>
    const float drawTime = 0.5f, interval = 0.2f;

    ArcheryFocusAbility? ability;
    Settings settings;
    Vector3 aimPoint, aimStep;
    double nextShotTime;

    public AgentState focusFireState { get; private set; } = null!;

    Archery archer => GetParent()!;

    public static ArcheryFocusComponent Of(Archery archer)
    {
        if (archer.Get<ArcheryFocusComponent>() is { } known) return known;
        var added = archer.Object.Add<ArcheryFocusComponent>();
        added.focusFireState = new("FocusFire", archer.aimingState, exclusive: true);
        added.focusFireState.onEnter += () => added.nextShotTime = Time.Now + drawTime;
        added.focusFireState.AddUpdate(added.FocusFireStep);
        added.focusFireState.onExit += () => (added.settings, added.ability) = (default, null);
        return added;
    }

    public void StartFocusFire(ArcheryFocusAbility ability, Settings settings, Vector3 aimStart, Vector3 aimStep)
    {
        (this.ability, this.settings, aimPoint, this.aimStep) = (ability, settings, aimStart, aimStep);
        focusFireState.Activate();
    }

    void FocusFireStep()
    {
        if (!archer.SolveAim(settings.trajectoryCalculator, aimPoint, Vector3.Zero))
        {
            focusFireState.Deactivate();
            return;
        }
        if (Time.Now <= nextShotTime) return;
        var shot = archer.Shoot(archer.aimVelocity, settings.trajectoryCalculator.projectileSettings, GameLayers.moduleSurfacesMask);
        if (shot is Arrow arrow) ability!.EnhanceArrow(arrow);
        if (--settings.ammo < 1) focusFireState.Deactivate();
        aimPoint += aimStep;
        nextShotTime += interval;
    }
}
