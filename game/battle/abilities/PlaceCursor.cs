namespace Varnhold.Skerrywar;

/// <summary>Lets a gamepad move through the places that an ability can be aimed at: each push of the stick leads to the next one.</summary>
public abstract class PlaceCursor<T>(ActiveAbility ability) : CursorManager.IJoystickCursor where T : Component, IPathTarget
{
    /// <summary>A stick that is pushed less far than this counts as let go.</summary>
    const float restZone = 0.5f;

    /// <summary>Penalty for places that are no use now, so that the others are chosen first.</summary>
    const float unavailableWeight = 10_000;

    static readonly AudioEventReference error = "UI/InGame/Error";

    readonly TopDownWeighter weighter = new(maxAngle: 50, maxDistance: float.MaxValue);
    WorldSpaceCursorIcon? icon;
    T? current;
    bool stickHeld;

    protected abstract IReadOnlyList<T> Places { get; }

    /// <summary>Heard when the cursor comes to a place.</summary>
    protected abstract AudioEventReference SnapSound { get; }

    protected abstract bool IsAvailable(T place);

    protected abstract Vector3 IconPoint(T place);

    protected abstract void SetHover(T? place);

    protected abstract void Choose(T place);

    public void SetActive(bool active)
    {
        if (active)
        {
            stickHeld = true;
            Mark(Nearest());
        }
        else Mark(null);
    }

    public void SetMoveInput(Vector2 stick)
    {
        if (stick.Length() < restZone)
        {
            stickHeld = false;
            SetHover(Offered);    // the place may have caught fire, or been taken
            return;
        }
        if (!stickHeld)
        {
            stickHeld = true;
            var way = LevelCamera.Instance.Camera.ScreenToGroundDirection(stick).Normalised();
            var next = current.Alive() is { } from ? weighter.FindBest(from.Transform.Position, Places, way) : Nearest();
            if (next is null) AudioEventWrapper.PostEvent(error);
            else Mark(next);
        }
        SetHover(Offered);
    }

    T? Offered => current.Alive() is { } place && IsAvailable(place) ? place : null;

    public void OnSelectButtonDown()
    {
        if (ability.CanActivate && Offered is { } place)
        {
            icon.Alive()?.SetTarget(IconPoint(place) - Vector3.UnitY / 2);
            Choose(place);
        }
        else AudioEventWrapper.PostEvent(error);
    }

    public void OnSelectButtonUp() { }

    void Mark(T? place)
    {
        current = place;
        SetHover(Offered);
        if (place is null)
        {
            icon.Alive()?.Hide();
            icon = null;
            return;
        }
        if (icon.Alive() is not { } shown)
        {
            icon = shown = IslandGameplayManager.Instance.worldSpaceCursorIconPool.GetIconFor(ability.squad);
            if (shown.WasShownThisFrame) shown.SnapTo(IconPoint(place));
        }
        shown.SetTargetAbove(IconPoint(place));
        AudioEventWrapper.PostEvent(SnapSound);
    }

    T? Nearest()
    {
        if (ability.squad.HeroAgent is not { navPos.isValid: true } leader) return Places.Count > 0 ? Places[0] : null;
        return Places.MinBy(place => place.GetDistanceFrom(leader.navPos) * (IsAvailable(place) ? 1 : unavailableWeight));
    }
}
