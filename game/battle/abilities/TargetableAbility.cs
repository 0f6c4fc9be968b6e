namespace Varnhold.Skerrywar;

/// <summary>
/// An ability that the player aims. Its targets are marked while its button is chosen, and it takes effect at the one he picks.
/// </summary>
public abstract class TargetableAbility : ActiveAbility, CursorManager.IPointerCursor
{
    static readonly AudioEventReference deselectSound = "UI/InGame/UnitDeselect";

    public override bool NeedsTarget => true;

    public override bool CanActivate => base.CanActivate && (!IsFocused || HasTargets);

    protected abstract bool HasTargets { get; }

    protected virtual bool ShouldRefreshTargets => IsFocused && IsIdle;

    public override CursorManager.IPointerCursor? GetPointerCursor() => this;

    protected override void Initialise()
    {
        base.Initialise();
        focusState.onEnter += MaybeRefreshTargets;
        focusState.AddUpdate(MaybeRefreshTargets);
        focusState.onExit += ClearTargets;
    }

    /// <summary>Does nothing: first the player has to pick a target.</summary>
    public sealed override void Activate() { }

    public override void UpdateWhileShown()
    {
        base.UpdateWhileShown();
        MaybeRefreshTargets();
    }

    void MaybeRefreshTargets()
    {
        if (ShouldRefreshTargets) RefreshTargets();
    }

    public override string GetNotificationTerm() =>
        base.GetNotificationTerm() is { Length: > 0 } term ? term : HasTargets ? "" : ITargeter.noTargets;

    /// <summary>Finds and marks all possible targets.</summary>
    protected abstract void RefreshTargets();

    protected abstract void ClearTargets();

    /// <summary>Lets the view follow the lowest target, if the buttons would hide it from the player who aims.</summary>
    /// <param name="placeOf">Null for what is no target now.</param>
    protected void KeepInSight<T>(List<T> targets, Func<T, Vector3?> placeOf)
    {
        if (!IsFocused) return;
        var view = LevelCamera.Instance;
        var (lowest, height) = (default(Vector3?), float.MaxValue);
        foreach (var target in targets)
            if (placeOf(target) is { } place && view.Camera.WorldToScreen(place).Y is var seen && seen < height)
                (lowest, height) = (place, seen);
        if (lowest is { } point) view.KeepInSight(point);
    }

    /// <summary>Lets the ability take effect at the target below a point of the screen.</summary>
    /// <returns>False if there is no target.</returns>
    protected abstract bool ConfirmAt(Vector2 screenPoint);

    /// <summary>Tells the player why the place of his click is no target, if it could have been one. Then he goes on aiming.</summary>
    protected virtual bool Refuse(Vector2 screenPoint) => false;

    protected virtual void UpdateHover(PointerState state, Vector2 screenPoint) { }

    void CursorManager.ICursor.SetActive(bool active) { }

    void CursorManager.IPointerCursor.OnButtonDown(PointerButton button, Vector2 position) { }

    void CursorManager.IPointerCursor.OnButtonUp(PointerButton button, Vector2 position)
    {
        if (ConfirmAt(position) || ClickPasser.Instance.Pass(position) || Refuse(position)) return;
        SquadSelector.Instance.SelectSquad(null, playSound: false);
        AudioEventWrapper.PostEvent(deselectSound);
    }

    void CursorManager.IPointerCursor.UpdateHoverTarget(PointerState state, Vector2 position) => UpdateHover(state, position);

    public virtual void OverrideCursorTexture(PointerState state, ref Texture? texture, ref Vector2 hotspot) { }
}
