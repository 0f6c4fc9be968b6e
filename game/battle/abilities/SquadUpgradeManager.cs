namespace Varnhold.Skerrywar;

/// <summary>All that a squad of the player's can do besides fighting. It does one such thing at a time.</summary>
public sealed class SquadUpgradeManager : SquadComponent, IEnumerable<UpgradeComponent>
{
    readonly List<UpgradeComponent> upgrades = [];

    public event Action<ActiveAbility>? onAbilityStarted, onAbilityEnded;

    /// <summary>The ability that has its effect now.</summary>
    public ActiveAbility? activeAbility { get; private set; }

    /// <summary>The ability that the player has chosen, but has still to aim or to confirm.</summary>
    public ActiveAbility? focusedAbility { get; private set; }

    /// <summary>Whether the squad is busy and takes no orders to go elsewhere.</summary>
    public bool IsMoveBlocked => activeAbility is { BlocksMove: true };

    public bool IsFreeForAbility => activeAbility is null or { IsCancelable: true };

    /// <summary>Whether the chosen squad shows the spots to which it can go. It doesn't while the player aims at something else.</summary>
    public bool ShowsMoveMarks => !IsMoveBlocked && focusedAbility is null or JoystickMoveAbility;

    public T AddUpgrade<T>(T template, int level) where T : UpgradeComponent
    {
        var upgrade = template.Clone(Object);
        upgrade.Attach((EnglishSquad)squad!, level);
        upgrades.Add(upgrade);
        return upgrade;
    }

    public UpgradeComponent AddUpgrade(SceneObject template, int level) => AddUpgrade(template.Get<UpgradeComponent>()!, level);

    /// <summary>The squad's first upgrade of a type.</summary>
    public T? FindUpgrade<T>() where T : UpgradeComponent => upgrades.Find(static upgrade => upgrade is T) as T;

    public void OnAbilityStarted(ActiveAbility ability)
    {
        activeAbility?.Cancel();
        activeAbility = ability;
        onAbilityStarted?.Invoke(ability);
    }

    public void OnAbilityEnded(ActiveAbility ability)
    {
        activeAbility = null;
        onAbilityEnded?.Invoke(ability);
    }

    public void SetFocusedAbility(ActiveAbility ability) => focusedAbility = ability;

    public void ClearFocusedAbility() => focusedAbility = null;

    public IEnumerator<UpgradeComponent> GetEnumerator() => upgrades.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
