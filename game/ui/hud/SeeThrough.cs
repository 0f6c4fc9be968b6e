namespace Varnhold.Skerrywar.UI;

/// <summary>Lets the player see raiders behind a row of the interface, until he points there.</summary>
public sealed class SeeThrough : Component
{
    /// <summary>How much of the row is still seen, and the seconds in which it gets there and back.</summary>
    const float faint = 0.35f, change = 0.2f;

    /// <summary>Room around the row in which raiders count, and in which the pointer does.</summary>
    const float room = 30, pointerRoom = 70;

    /// <summary>Seconds for which the row stays faint after the last raider was behind it, or it would flicker.</summary>
    const double calm = 0.8;

    public CanvasGroup group = new();

    double lastHidden = double.NegativeInfinity;

    protected override void OnLateUpdate()
    {
        var (row, scale) = (AreaOf(Object.Children), Transform.WorldScale.X);
        if (HidesRaiders(row.Grown(room * scale))) lastHidden = Time.RealNow;
        var isPointedAt = row.Grown(pointerRoom * scale).Contains(Controllers.Mouse.Position);
        var wanted = !isPointedAt && Time.RealNow - lastHidden < calm ? faint : 1;
        group.Alpha = Maths.MoveTowards(group.Alpha, wanted, (1 - faint) / change * Time.RealDelta);
    }

    /// <summary>The part of the screen that things take together, as far as they are seen.</summary>
    public static Rect AreaOf(IReadOnlyList<SceneObject> things)
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var i = 0; i < things.Count; i++)    // foreach would make garbage in each frame
        {
            if (!things[i].Active || things[i].Transform is not RectTransform place) continue;
            var area = place.GetWorldRect();
            (min, max) = (Vector2.Min(min, area.Min), Vector2.Max(max, area.Max));
        }
        return min.X < max.X ? Rect.Between(min, max) : default;
    }

    /// <summary>Whether raiders are seen in a part of the screen: ashore, or on a ship that is about to land.</summary>
    public static bool HidesRaiders(Rect area)
    {
        const float near = 0.6f;
        if (IslandGameplayManager.Instance.currentIsland.Target is not { raid: { } raid, enemyFaction: { } raiders }) return false;
        foreach (var raider in raiders.agents)
            if (raider is { navPos.hasIsland: true, alive.isActive: true } && IsThere(raider.worldPosition)) return true;
        foreach (var wave in raid.waves)
            foreach (var landing in wave.landings)
                if (landing.ship is { HasPassengers: true, Progress: > near } ship && IsThere(ship.Transform.Position)) return true;
        return false;

        bool IsThere(Vector3 place) => area.Contains(LevelCamera.Instance.Camera.WorldToScreen(place).XY());
    }
}
