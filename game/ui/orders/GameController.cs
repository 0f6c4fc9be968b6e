namespace Varnhold.Skerrywar;

/// <summary>Lets keys and gamepad buttons choose squads in a battle, and slow it down.</summary>
public sealed class GameController : Component, IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland
{
    const float slowMotion = 0.1f;

    /// <summary>Names of the layouts between which a player with a gamepad can choose.</summary>
    public const string classicLayout = "Classic", quickSelectLayout = "QuickSelect";

    static readonly InputActionReference selectPreviousSquadAction = "SelectPreviousSquad", selectNextSquadAction = "SelectNextSquad",
        gameplaySelectAction = "GameplaySelect", gameplayDeselectAction = "GameplayDeselect", manualSlomoAction = "ManualSlomo";

    static readonly InputActionReference[] selectSquadActions = ["SelectSquad1", "SelectSquad2", "SelectSquad3", "SelectSquad4"];

    static readonly AudioEventReference unitDeselectSound = "UI/InGame/UnitDeselect";

    public int playerId;

    InputPlayer player = null!;
    SquadSelector squadSelector = null!;
    State islandState = null!;

    public void OnAwake(IslandGameplayManager manager)
    {
        (squadSelector, islandState) = (manager.squadSelector, manager.islandStateTree.islandState);
        player = InputPlayer.Get(playerId);
        if (InputHelpers.ShouldSwapSelectButtons)
            ControllerMapHelpers.SwapActions(player, gameplaySelectAction.id, gameplayDeselectAction.id);
        UserSettings.onUpdated += ApplyGamepadLayout;
        player.GamepadAdded += OnControllerAdded;
        ApplyGamepadLayout(Profile.settings);
    }

    public void OnSetup(Island island) => ApplyGamepadLayout(Profile.settings);

    void OnControllerAdded(Gamepad pad) => ApplyGamepadLayout(Profile.settings);

    void ApplyGamepadLayout(UserSettings settings)
    {
        foreach (var map in player.Maps)
        {
            if (map.Layout == classicLayout) map.Enabled = settings.gamepadLayout == UserSettings.GamepadLayout.Classic;
            if (map.Layout == quickSelectLayout) map.Enabled = settings.gamepadLayout == UserSettings.GamepadLayout.QuickSelect;
        }
    }

    protected override void OnUpdate()
    {
        CheckManualSlowMotion();
        if (UIManager.takesInput) return;
        CheckSelection();
        CheckDeselect();
    }

    void CheckSelection()
    {
        if (player[selectPreviousSquadAction].Pressed) squadSelector.SelectPrevious();
        else if (player[selectNextSquadAction].Pressed) squadSelector.SelectNext();
        for (var i = 0; i < selectSquadActions.Length; i++)
        {
            if (!player[selectSquadActions[i]].Pressed) continue;
            if (i == squadSelector.selectedIndex) DeselectSquad();
            else squadSelector.SelectIndex(i);
        }
    }

    void CheckDeselect()
    {
        if (!player[gameplayDeselectAction].Pressed) return;
        if (squadSelector.selected is not { } squad) AudioEventWrapper.PostEvent("UI/InGame/Error");
        // The first press only calls off what the player was aiming at
        else if (squad.upgradeManager.focusedAbility is not (null or JoystickMoveAbility)) ConfirmButton.SetCurrent(null);
        else DeselectSquad();
    }

    void DeselectSquad()
    {
        if (squadSelector.selected is null) return;
        squadSelector.SelectSquad(null, playSound: false);
        AudioEventWrapper.PostEvent(unitDeselectSound);
    }

    void CheckManualSlowMotion()
    {
        var action = player[manualSlomoAction];
        if (TimeManager.HasTimeScale(this))
        {
            if (!action.Held) TimeManager.ClearTimeScale(this);
        }
        else if (action.Pressed && islandState.IsActive && !UIManager.takesInput) TimeManager.SetTimeScale(this, slowMotion);
    }

    protected override void OnDisable() => TimeManager.ClearTimeScale(this);

    protected override void OnDestroy()
    {
        UserSettings.onUpdated -= ApplyGamepadLayout;
        if (player is not null) player.GamepadAdded -= OnControllerAdded;
    }
}
