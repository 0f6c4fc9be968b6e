namespace Varnhold.Skerrywar.Tutorial;

/// <summary>
/// Shows the player a place on the island: a ring on the ground with a pointer above it, and dashes that lead there from a squad.
/// </summary>
public sealed class TutorialHalo : Component
{
    /// <summary>Seconds from one ring that spreads to the next, and that the ring takes to come and to go.</summary>
    const float breath = 1.2f, fade = 0.2f;

    /// <summary>How far the ring spreads, and how high the pointer hops, in units.</summary>
    const float spread = 1.45f, hop = 0.12f;

    /// <summary>The dashes: the most there are, how far apart they are, and how much of the way is free at each end, in units.</summary>
    const int mostDashes = 48;
    const float dashDistance = 0.36f, free = 0.45f, step = 0.13f;

    static readonly Vector3 lift = new(0, 0.06f, 0);

    static readonly Material onGround = new(Shader.Named("laid-picture"), "Halo"),
        beforeAll = new Material(Shader.Named("plain"), "Halo's pointer").Switch("_BLENDED").Switch("_OVERLAY");

    readonly List<SpriteRenderer> dashes = [];
    SpriteRenderer ring = null!, breathing = null!;
    Transform pointer = null!;
    double changedAt = double.MinValue;
    bool isShown;

    public static SceneObject Build()
    {
        const int overAll = 100;
        var layer = GameLayers.cursors.number;    // no picture or film shows it
        var halo = new TutorialHalo { ring = Flat("halo-ring"), breathing = Flat("halo-breath") };
        var pointer = new SceneObject("Pointer", layer)
        {
            new SpriteRenderer(Pictures.Named("halo-pointer")) { Material = beforeAll, SortingOrder = overAll }, new Billboard(),
        };
        halo.pointer = pointer.Transform;
        var place = new SceneObject("Place", layer) { halo.ring.Object, halo.breathing.Object, pointer };
        var marks = new SceneObject("Halo", layer) { halo, place };
        for (var i = 0; i < mostDashes; i++)
        {
            halo.dashes.Add(Flat("way-dash"));
            marks.Add(halo.dashes[i].Object);
        }
        marks.Active = false;
        return marks;

        SpriteRenderer Flat(string picture)
        {
            var sprite = new SpriteRenderer(Pictures.Named(picture)) { Material = onGround };
            var lying = new SceneObject(picture, layer) { sprite };
            lying.Transform.LocalRotation = Maths.Euler(90, 0, 0);
            return sprite;
        }
    }

    Transform Place => ring.Transform.Parent!;

    /// <summary>Marks a place, without a way there.</summary>
    public void ShowAt(Vector3 place)
    {
        Appear();
        Place.Position = place + lift;
        HideDashes(from: 0);
    }

    /// <summary>Marks a spot, and the way there.</summary>
    public void ShowWay(NavPos from, NavSpot to)
    {
        Appear();
        Place.Position = to.Transform.Position + lift;
        HideDashes(LayDashes(from, to));
    }

    /// <returns>The number of dashes on the way.</returns>
    int LayDashes(NavPos at, NavSpot to)
    {
        var count = 0;
        var last = at.worldPosition;
        for (var left = to.GetDistanceFrom(at); count < mostDashes && left is > free and < float.PositiveInfinity;)
        {
            var before = at.worldPosition;
            to.SampleDistanceDir(at, out var way, out var distance);
            at.Move(way.Normalised() * step);
            var now = at.worldPosition;
            if (distance >= left && count > 0 || now.Equals(before)) break;    // the way leads no further
            left = distance;
            if (Vector3.Distance(now, last) < (count == 0 ? free : dashDistance)) continue;
            var dash = dashes[count++];
            dash.Object.Active = true;
            dash.Transform.Position = now + lift;
            dash.Transform.Rotation = Maths.LookRotation(-Vector3.UnitY, Vector3.Cross(now - before, Vector3.UnitY));
            last = now;
        }
        return count;
    }

    void HideDashes(int from)
    {
        for (var i = from; i < dashes.Count; i++) dashes[i].Object.Active = false;
    }

    void Appear()
    {
        if (isShown) return;
        (isShown, changedAt) = (true, Time.RealNow);
        Object.Active = true;
        OnUpdate();
    }

    /// <summary>Lets the ring run into the ground.</summary>
    public void Hide()
    {
        if (!isShown) return;
        (isShown, changedAt) = (false, Time.RealNow);
        HideDashes(from: 0);
    }

    protected override void OnUpdate()
    {
        var since = (float)(Time.RealNow - changedAt);
        var shown = Ease.Out(Math.Clamp(since / fade, 0, 1));
        if (!isShown) shown = 1 - shown;
        if (!isShown && shown == 0) Object.Active = false;
        Place.LocalScale = new(shown);

        var phase = since / breath % 1;
        breathing.Transform.LocalScale = new(1 + (spread - 1) * phase);
        breathing.Colour = Colour.White.WithAlpha(0.6f * (1 - phase));
        pointer.LocalPosition = new(0, 0.1f + hop * MathF.Abs(MathF.Sin(MathF.PI * phase)), 0);
    }
}
