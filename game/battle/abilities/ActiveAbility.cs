namespace Varnhold.Skerrywar;

/// <summary>Where an ability comes from. Reports of a battle count the uses of each kind.</summary>
public enum AbilitySource { DEFAULT = 0, SKILL = 1, ITEM = 2, Replenish = 3 }

/// <summary>
/// Something special that a squad does when the player asks for it. Its effect may wear off, it may have to cool down, and the number of
/// its uses may be limited.
/// </summary>
/// <remarks>
/// An ability that needs no target does its work in <see cref="Activate"/>, which has to call <see cref="Use"/>. One whose effect does not
/// end after <see cref="_effectDuration"/> has to call <see cref="Finish"/>.
/// </remarks>
/// <example>A whole ability:
/// <code>
/// public sealed class WarCry : ActiveAbility
/// {
///     public override void Activate()
///     {
///         foreach (var agent in squad.activeAgents) agent.damageMultiplier *= 2;
///         Use();
///     }
///
///     protected override void OnEffectEnd()
///     {
///         base.OnEffectEnd();
///         foreach (var agent in squad.activeAgents) agent.damageMultiplier /= 2;
///     }
/// }
/// </code></example>
public abstract class ActiveAbility : UpgradeComponent, IPictured
{
    const float never = float.MaxValue;

    /// <summary>First part of the terms that say why an ability can't be used.</summary>
    const string reasons = "UPGRADES/COMMON/TOOLTIPS/";

    // Set by the template

    // Terms
    public string _abilityNameTerm = "", _tooltipDescription = "";

    public Colour _buttonColor = Colour.Hex("9a2323"), _cooldownCompleteColor = Colour.Hex("c87878");
    public Sprite? _iconSprite;

    Sprite? IPictured.picture => _iconSprite;

    /// <summary>Seconds that the effect lasts. Below 0 it lasts until it is called off, at 0 until the ability ends it.</summary>
    public float _effectDuration;

    /// <summary>Whether the player may end the effect by the same button.</summary>
    public bool _isCancelable;

    /// <summary>How often the ability can be used on an island; 0 sets no limit.</summary>
    public int _chargesPerIsland;

    /// <summary>Seconds between two uses.</summary>
    public float _cooldownPeriod = 30;

    /// <summary>Whether the squad stops where it is when the ability is used.</summary>
    public bool _cancelMoveOnUse;

    /// <summary>Whether an order to go elsewhere ends the effect.</summary>
    public bool _cancelEffectOnMove;

    /// <summary>Whether the squad takes no order to go elsewhere during the effect.</summary>
    public bool _blocksMove;

    public AudioEventReference useAudioId = "UI/Menu/SelectAbility", cooldownCompleteAudioID = "Sfx/Ability/Ready";
    public AbilitySource abilityFrom = AbilitySource.DEFAULT;

    /// <summary>Heard when the ability was just used.</summary>
    public event Action? onUsed;

    /// <summary>Heard with the ability's picture when it can be used again.</summary>
    public event Action<Sprite?>? cooldownReady;

    /// <summary>The battle in which the ability has a button; none before that.</summary>
    protected readonly WeakRef<IslandGameplayManager> islandManager = new();

    /// <summary>Why the ability is forbidden on this island; null if it isn't.</summary>
    public string? blockTerm { get; private set; }

    /// <summary>The gap in that term, and what fills it; empty without a gap.</summary>
    public string blockParamName { get; private set; } = "";
    public string blockParamValue { get; private set; } = "";

    protected SquadUpgradeManager upgradeManager { get; private set; } = null!;

    /// <summary>How often the ability can still be used on this island, if that is limited.</summary>
    public int chargesLeft { get; private set; }

    /// <summary>When the effect ends, in game time.</summary>
    public double effectEndTime { get; private set; } = double.MinValue;

    /// <summary>Active while the player has chosen the ability's button.</summary>
    public AgentState focusState { get; private set; } = null!;

    public AgentState abilityState { get; private set; } = null!;
    public AgentState activeState { get; private set; } = null!;
    public AgentState cooldownState { get; private set; } = null!;

    public bool IsFocused => focusState.isActive;

    public bool IsActive => activeState.isActive;

    public bool IsCoolingDown => cooldownState.isActive;

    public bool IsIdle => !IsActive && !IsCoolingDown;

    public bool IsCancelable => _isCancelable && IsActive;

    public bool HasChargeLimit => _chargesPerIsland > 0;

    public bool HasCooldown => _cooldownPeriod > 0;

    public bool IsOutOfCharges => HasChargeLimit && chargesLeft < 1;

    public bool IsBlocked => blockTerm is not null;

    public float EffectDuration => _effectDuration >= 0 ? _effectDuration : never;

    /// <summary>Seconds for which the effect still lasts.</summary>
    public float EffectRemaining => IsActive ? Math.Max(0, EffectDuration - activeState.timeActive) : 0;

    /// <summary>Seconds until the ability has cooled down.</summary>
    public float CooldownRemaining => Math.Clamp(_cooldownPeriod - cooldownState.timeActive, 0, Math.Max(0, _cooldownPeriod));

    /// <summary>Share of the cooldown that is left, from 1 down to 0.</summary>
    public float CooldownFraction => HasCooldown ? CooldownRemaining / _cooldownPeriod : 0;

    public virtual bool IsUnavailable => IsBlocked || IsCoolingDown || IsActive || IsOutOfCharges || !upgradeManager.IsFreeForAbility;

    public bool IsBlockedByOtherAbility => IsUnavailable && !upgradeManager.IsFreeForAbility;

    /// <summary>Whether the squad takes no order to go elsewhere now.</summary>
    public virtual bool BlocksMove => _blocksMove;

    /// <summary>Whether the ability waits for a target. Otherwise a second press on its button sets it off.</summary>
    public virtual bool NeedsTarget => false;

    public virtual bool IsButtonShown => true;

    public virtual bool CanActivate => !IsUnavailable;

    /// <summary>The cursor for mouse and fingers while the ability's button is chosen. The next one is for a gamepad.</summary>
    public virtual CursorManager.IPointerCursor? GetPointerCursor() => null;
    public virtual CursorManager.IJoystickCursor? GetJoystickCursor() => null;

    protected override void Initialise()
    {
        chargesLeft = _chargesPerIsland;
        upgradeManager = squad.upgradeManager;
        squad.patherSquad.targetChanged += OnSquadMoveOrdered;
        focusState = new(componentName + "_Focus", squad.selectedState);
        abilityState = new(componentName, squad.rootState, active: true);
        activeState = new("Active", abilityState);
        cooldownState = new("Cooldown", abilityState);
        activeState.onEnter += OnActiveEntered;
        cooldownState.debugInfo.Add(() => CooldownRemaining.ToString("F2"));
        cooldownState.AddUpdate(UpdateCooldown);
    }

    /// <summary>Called when the ability gets its button.</summary>
    public virtual void BindIsland(IslandGameplayManager manager) => islandManager.Target = manager;

    /// <summary>Called when the player wants the ability. Nothing has happened yet.</summary>
    public abstract void Activate();

    /// <summary>Called in every frame while the squad is the chosen one and can act.</summary>
    public virtual void UpdateWhileShown() { }

    /// <summary>Lets the ability take effect.</summary>
    protected void Use()
    {
        if (_cancelMoveOnUse) SquadOrders.Stop(squad);
        if (HasChargeLimit) chargesLeft--;
        activeState.Activate();
        effectEndTime = Time.Now + EffectDuration;
        CancelCall(OnEffectEnd);
        if (EffectDuration > 0) CallAfter(OnEffectEnd, EffectDuration);
        AudioEventWrapper.PostEvent(useAudioId);
        upgradeManager.OnAbilityStarted(this);
        if (SquadSelector.HasInstance) SquadSelector.Instance.SelectSquad(null, playSound: false);
        onUsed?.Invoke();
    }

    /// <summary>Starts the cooldown and counts the use, except for the last charge.</summary>
    void OnActiveEntered()
    {
        if (!HasCooldown || IsOutOfCharges) return;
        cooldownState.Activate();
        islandManager.Target?.CountAbilityUse(abilityFrom);
    }

    void UpdateCooldown()
    {
        if (cooldownState.timeActive < _cooldownPeriod) return;
        cooldownState.Deactivate();
        if (cooldownCompleteAudioID.name.Length > 0 && squad.standard.Alive() is { } standard)
            AudioEventWrapper.PostEvent(cooldownCompleteAudioID, standard);
        cooldownReady?.Invoke(_iconSprite);
    }

    /// <summary>Ends the effect before its time.</summary>
    public virtual void Cancel()
    {
        effectEndTime = Time.Now;
        CancelCall(OnEffectEnd);
        OnEffectEnd();
    }

    protected virtual void OnEffectEnd() => Finish();

    /// <summary>Ends the effect, so that the squad is free for other things. Does nothing if it has ended already.</summary>
    protected void Finish()
    {
        if (!activeState.Deactivate()) return;
        upgradeManager.OnAbilityEnded(this);
        islandManager.Target?.navigatorNavSpotPool.RequestRefresh();
    }

    void OnSquadMoveOrdered(IPathTarget? target)
    {
        if (IsActive && _cancelEffectOnMove) Cancel();
    }

    public override void OnLevelEnd() => cooldownState.Deactivate();

    /// <summary>Sets how often the ability can be used on an island.</summary>
    protected void SetCharges(int count) => chargesLeft = _chargesPerIsland = count;

    public void AddCharges(int count)
    {
        chargesLeft = Math.Max(0, chargesLeft + count);
        _chargesPerIsland += count;
    }

    public void ScaleCooldown(float factor)
    {
        _cooldownPeriod *= factor;
        Log.Info($"修改冷却 -- {factor}");
    }

    /// <summary>Forbids the ability on this island.</summary>
    /// <param name="term">The reason. It may have a gap, which the other two name and fill.</param>
    public void Block(string term, string paramName = "", string paramValue = "") =>
        (blockTerm, blockParamName, blockParamValue) = (term, paramName, paramValue);

    /// <summary>The term that says why the ability can't be used now; empty if it can.</summary>
    public virtual string GetNotificationTerm()
    {
        if (blockTerm is not null) return blockTerm;
        if (IsOutOfCharges) return reasons + "ZERO_CHARGE";
        if (IsCoolingDown) return reasons + (abilityFrom == AbilitySource.ITEM ? "COOLDOWN_ITEM" : "COOLDOWN_EQUIP");
        return IsBlockedByOtherAbility ? reasons + "ABILITY_IN_USE" : "";
    }

    protected override void OnDestroy() => (onUsed, cooldownReady) = (null, null);
}
