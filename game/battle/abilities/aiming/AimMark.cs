namespace Varnhold.Skerrywar;

/// <summary>How an ability gets from the squad to its target.</summary>
public enum AimWay
{
    /// <summary>The hero walks there.</summary>
    Walk,
    /// <summary>The whole squad runs there, over all that stands in its way.</summary>
    Charge,
    /// <summary>The squad leaps there.</summary>
    Leap,
    /// <summary>Something is thrown there.</summary>
    Throw,
    /// <summary>Arrows rain down there.</summary>
    Volley,
}

/// <summary>Shows what an ability will do if the player picks the spot he points at: a ring around it, and the way there.</summary>
public sealed class AimMark : Component
{
    /// <summary>
    /// Seconds in which the line grows from the squad to the target, and in which it runs into the target once the order is given.
    /// </summary>
    const float growing = 0.15f, striking = 0.2f;

    const float squadRadius = 0.42f, squadLine = 0.055f, targetLine = 0.065f, edge = 0.028f;

    /// <summary>Where the line begins, measured on the ground from the middle of the squad.</summary>
    const float beside = 0.5f;

    /// <summary>Height from which soldiers throw and shoot.</summary>
    const float shoulder = 0.3f;

    const int bends = 24;

    static readonly AimStroke walk = new(0.055f, 0.2f, 0.18f, edge, dash: 0.12f, gap: 0.12f), charge = new(0.4f, 0.84f, 0.5f, 0.035f),
        leap = new(0.13f, 0.36f, 0.3f, 0.04f), flight = new(0.055f, 0.2f, 0.2f, 0.024f, dash: 0.18f, gap: 0.16f);

    /// <summary>The parts of the mark that lie below all soldiers, and those above them.</summary>
    public MeshRenderer ground = null!, air = null!;

    public AimWay way;

    /// <summary>Radius of the ring around the target: how far the effect reaches.</summary>
    public float targetRadius = 0.5f;

    readonly Vector3[] line = new Vector3[bends + 1];
    readonly Mesh groundMesh = new() { Name = "Aim" }, airMesh = new() { Name = "Aim above" };
    NavPos from, to;
    float grown, struck;
    bool isStriking;

    /// <summary>Whether what was thrown or shot is still on its way. So long the ring warns of it.</summary>
    Func<bool> isAwaited = static () => false;

    /// <summary>The mark is off until there is something to show.</summary>
    public AimMark() => Enabled = false;

    public void Show(NavSpot from, NavSpot to) => Show(from, to.navPos);

    /// <param name="to">The place of the effect, which need not be the spot that the player picks.</param>
    public void Show(NavSpot from, NavPos to)
    {
        (this.from, this.to) = (from.navPos, to);
        (grown, struck, isStriking) = (0, 0, false);
        (ground.Mesh, air.Mesh) = (groundMesh, airMesh);
        Enabled = true;
    }

    public void Hide()
    {
        if (isStriking) return;    // the last part of the movement ends by itself
        Enabled = false;
    }

    /// <summary>Lets the line run into the target, because the order was given. The ring stays until the effect is there.</summary>
    public void Strike(Func<bool> isAwaited) => (isStriking, this.isAwaited) = (Enabled, isAwaited);

    protected override void OnDisable() => (ground.Mesh, air.Mesh, isStriking) = (null, null, false);

    protected override void OnLateUpdate()
    {
        grown = Math.Min(1, grown + Time.RealDelta / growing);
        if (isStriking) struck = Math.Min(1, struck + Time.RealDelta / striking);
        var waits = isStriking && isAwaited();
        if (struck >= 1 && !waits || !from.hasIsland)
        {
            Enabled = false;
            return;
        }
        groundMesh.Clear();
        airMesh.Clear();
        if (!isStriking) AimStroke.DrawRing(groundMesh, from.worldPosition, squadRadius, squadLine, 0);
        AimStroke.DrawRing(groundMesh, to.worldPosition, targetRadius * (waits ? 1 : 1 - 0.3f * struck), targetLine, edge);
        if (struck < 1) DrawWay();
        foreach (var mesh in (ReadOnlySpan<Mesh>)[groundMesh, airMesh])
        {
            mesh.Bounds = new(default, new(500));
            mesh.Changed();
        }
        Transform.Position = Vector3.Zero;
    }

    void DrawWay()
    {
        Vector3 start = from.worldPosition, end = to.worldPosition;
        var level = (end - start).Flatten();
        if (level.Length() < beside) return;
        var (ahead, aside) = (level.Normalised(), Vector3.Cross(Vector3.UnitY, level).Normalised());
        switch (way)
        {
            case AimWay.Walk or AimWay.Charge:
                for (var i = 0; i <= bends; i++)
                {
                    var place = from;
                    place.Move(level * i / bends);
                    line[i] = place.worldPosition;
                }
                Draw(way == AimWay.Charge ? charge : walk, groundMesh, Vector3.UnitY, beside);
                break;
            case AimWay.Leap:
                Bend(start + ahead * beside / 2 + Vector3.UnitY * shoulder, end, rise: 0.7f);
                Draw(leap, airMesh, -LevelCamera.Instance.Transform.Forward);
                break;
            case AimWay.Throw:
                Bend(start + Vector3.UnitY * shoulder, end, rise: 0.25f * level.Length());
                Draw(flight, airMesh, -LevelCamera.Instance.Transform.Forward);
                break;
            case AimWay.Volley:
                for (var i = -1; i <= 1; i++)
                {
                    // The lanes lie beside and above each other, so that they stay apart from wherever they are seen.
                    const float between = 0.22f, above = 0.07f;
                    var lane = aside * (i * between);
                    Bend(start + lane + Vector3.UnitY * shoulder, end + lane, rise: (0.3f + i * above) * level.Length());
                    Draw(flight, airMesh, -LevelCamera.Instance.Transform.Forward);
                }
                break;
        }
    }

    /// <summary>Makes the line an arc through the air.</summary>
    /// <param name="rise">Height of the arc above the straight line, and above its higher end.</param>
    void Bend(Vector3 start, Vector3 end, float rise)
    {
        rise += Math.Abs(end.Y - start.Y) / 2;
        for (var i = 0; i <= bends; i++)
        {
            var t = i / (float)bends;
            line[i] = Maths.Lerp(start, end, t) + Vector3.UnitY * (4 * rise * t * (1 - t));
        }
    }

    void Draw(AimStroke stroke, Mesh mesh, Vector3 towardsViewer, float begin = 0)
    {
        var length = AimStroke.LengthOf(line);
        stroke.Draw(mesh, line, towardsViewer, Maths.Lerp(begin, length, struck), Maths.Lerp(begin, length, grown));
    }
}
