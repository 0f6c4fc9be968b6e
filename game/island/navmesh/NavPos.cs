namespace Varnhold.Skerrywar;

/// <summary>A place on the walkable ground of an island or a ship. It can be moved, but never leaves the ground.</summary>
/// <remarks>
/// Points are in the space of the mesh, except <see cref="worldPosition"/>; the two differ on the deck of a ship. Height
/// and weights are worked out when first asked for and then kept in the very value that was asked, so hold places in
/// fields that are not readonly, and refer to them rather than copy them where much is asked.
/// </remarks>
public struct NavPos : IEquatable<NavPos>
{
    /// <summary>A place that is on no ground.</summary>
    public static NavPos empty => default;

    Vector3 knownWeights;
    float height;
    bool weightsValid, heightValid;

    public NavPos(NavEdge edge) : this(edge.triangles.first!, edge.midpoint.ToGround2D()) { }

    /// <summary>The place in the middle of a triangle.</summary>
    public NavPos(NavTriangle triangle) : this(triangle, triangle.centre.ToGround2D()) { }

    public NavPos(NavVertex vertex) : this(vertex.triangles[0], vertex.Position2D)
    {
        height = vertex.position.Y;
        heightValid = true;
    }

    /// <summary>The place that is as near to a point as one gets from a triangle.</summary>
    public NavPos(NavTriangle triangle, Vector3 point) : this(triangle) => SetPosition(point);

    /// <summary>The place that is as near to a point as one gets from the triangle that lies nearest.</summary>
    /// <param name="heightWeight">How much a difference in height counts when the nearest triangle is looked for.</param>
    public NavPos(NavigationMesh mesh, Vector3 point, bool isWorldPoint, float heightWeight)
    {
        if (isWorldPoint) point = mesh.Transform.InverseTransformPoint(point);
        var nearest = float.PositiveInfinity;
        foreach (var candidate in mesh.triangles)
        {
            var distance = ((candidate.centre - point) * new Vector3(1, heightWeight, 1)).LengthSquared();
            if (distance >= nearest) continue;
            nearest = distance;
            triangle = candidate;
        }
        if (triangle is null) return;
        xz = triangle.centre.ToGround2D();
        SetPosition(point);
    }

    NavPos(NavTriangle triangle, Vector2 xz)
    {
        this.triangle = triangle;
        this.xz = xz;
    }

    public NavTriangle? triangle { get; private set; }

    public Vector2 xz { get; private set; }

    public readonly bool isEmpty => triangle is null;

    public readonly bool isNaN => float.IsNaN(xz.X + xz.Y);

    public readonly bool isInfinity => float.IsInfinity(xz.X + xz.Y);

    public readonly bool isValid => !isEmpty && !isNaN;

    public readonly NavigationMesh? mesh => triangle?.mesh;

    public readonly Transform? transform => mesh?.Transform;

    public readonly Island? island => mesh.Alive()?.island.Alive();

    public readonly bool hasIsland => island is not null;

    /// <summary>The speed of a mesh that moves, in world units a second.</summary>
    public readonly Vector3 velocity => mesh?.velocity ?? Vector3.Zero;

    public readonly float surfaceShade => triangle!.mesh!.surfaceShade;

    /// <summary>The place in the space of the mesh. Setting it moves there, as far as the ground goes.</summary>
    public Vector3 position
    {
        get
        {
            if (!heightValid)
            {
                if (triangle is null) Log.Error("NavPos pos is null");
                else
                {
                    height = triangle.HeightAt(xz);
                    heightValid = true;
                }
            }
            return new(xz.X, height, xz.Y);
        }
        set => SetPosition(value);
    }

    public Vector3 worldPosition
    {
        get => transform!.TransformPoint(position);
        set
        {
            // An empty place has no transform, and says so itself.
            if (transform is { } space) value = space.InverseTransformPoint(value);
            SetPosition(value);
        }
    }

    /// <summary>How much each corner of the triangle counts here; the sum is 1.</summary>
    public Vector3 weights
    {
        get
        {
            if (!weightsValid)
            {
                knownWeights = triangle!.Barycentric(xz);
                weightsValid = true;
            }
            return knownWeights;
        }
    }

    // Means of what the corners say

    /// <summary>How near a cliff is: 0 far from all, 1 on the rim of one.</summary>
    public float cliff => Mean(static v => v.cliffShare);

    public float wall => Mean(static v => v.WallShare);
    public float cliffDistance => Mean(static v => v.cliffDistance);
    public float wallDistance => Mean(static v => v.wallDistance);
    public float edgeDistance => Mean(static v => v.BorderDistance);

    /// <summary>How near the place is to corners at the rim, whatever ends the ground there.</summary>
    public float borderWeight => Mean(static v => v.isBorder ? 1 : 0);

    /// <summary>The ground's normal, not of length 1.</summary>
    public Vector3 normal => Mean(static v => v.normal);

    public Vector3 downhill => Mean(static v => v.downhill);

    /// <summary>The direction away from the cliff, into the mesh. Zero where none is near.</summary>
    public Vector3 cliffVector => Mean(static v => v.cliffNormal);

    /// <summary>The direction away from the wall, into the mesh.</summary>
    public Vector3 wallVector => Mean(static v => v.wallNormal);

    /// <summary>The direction away from the rim, into the mesh.</summary>
    public Vector3 edgeVector => Mean(static v => v.BorderNormal);

    float Mean(Func<NavVertex, float> value)
    {
        var (w, corners) = (weights, triangle!.vertices);
        return w.X * value(corners.first) + w.Y * value(corners.second) + w.Z * value(corners.third);
    }

    Vector3 Mean(Func<NavVertex, Vector3> value)
    {
        var (w, corners) = (weights, triangle!.vertices);
        return w.X * value(corners.first) + w.Y * value(corners.second) + w.Z * value(corners.third);
    }

    public NavVertex nearestVertex
    {
        get
        {
            var w = weights;
            var nearest = w.X <= w.Y ? 1 : 0;
            return triangle!.vertices[w.Z >= w[nearest] ? 2 : nearest];
        }
    }

    /// <summary>Moves to a point, over the ground and around corners.</summary>
    /// <returns>False if the ground ends before the point; then the place is as near to it as one gets.</returns>
    public bool SetPosition(Vector3 point) => SetPosition(point, out _);

    /// <param name="hitEdge">The rim that stopped the way.</param>
    public bool SetPosition(Vector3 point, out NavEdge? hitEdge)
    {
        hitEdge = null;
        if (triangle is null)
        {
            Log.Error("Trying to set null tri");
            return false;
        }
        var target = point.ToGround2D();
        if (target.Near(xz)) return true;
        if (!float.IsFinite(target.X + target.Y))
        {
            Log.Error(float.IsNaN(target.X + target.Y) ? "Trying to set NaN navPos" : "Trying to set infinity navPos");
            return false;
        }
        var walk = new NavWalk(xz, target);
        walk.Enter(triangle);
        Put(walk.triangle!, walk.point);
        hitEdge = walk.stoppedBy;
        return walk.hasArrived;
    }

    /// <summary>Moves by a way in the space of the mesh.</summary>
    public bool Move(Vector3 delta) => SetPosition(position + delta);

    /// <summary>Moves as somebody who walks or is thrown along the ground, a short way in each frame.</summary>
    /// <remarks>
    /// Beside a ramp the ground goes on far above or below. <see cref="SetPosition(Vector3)"/> finds it by way of the ramp's end, but a
    /// step leads no further than along the side of the ramp.
    /// </remarks>
    /// <param name="hitEdge">The rim that stopped the way.</param>
    public void StepTo(Vector3 point, out NavEdge? hitEdge)
    {
        const float tallest = 0.1f, steepest = 2;
        var before = this;
        SetPosition(point, out hitEdge);
        var way = position - before.position;
        if (Math.Abs(way.Y) <= tallest + steepest * way.GroundLength()) return;
        this = before;
        SetPosition(triangle!.ClosestPoint(point.ToGround2D(), out _, out hitEdge, out _).FromGround2D());
        if (hitEdge is { isBorder: false }) hitEdge = null;
    }

    /// <summary>Whether one can walk straight from here to there.</summary>
    public readonly bool TriCast(NavPos other) => triangle is not null && triangle.TriCast(xz, other.xz, other.triangle!);

    /// <summary>Moves the place onto the nearest of some triangles, unless it is on one of them.</summary>
    public void ClampToTriangles(IReadOnlyCollection<NavTriangle> triangles)
    {
        if (triangles.Contains(triangle)) return;
        var nearest = float.MaxValue;
        var (best, closest) = (triangle, xz);
        foreach (var candidate in triangles)
        {
            var point = candidate.ClosestPoint(xz);
            var distance = Vector2.DistanceSquared(point, xz);
            if (distance >= nearest) continue;
            nearest = distance;
            (best, closest) = (candidate, point);
        }
        if (best is not null && best != triangle) Put(best, closest);
    }

    void Put(NavTriangle on, Vector2 at)
    {
        triangle = on;
        xz = at;
        weightsValid = heightValid = false;
    }

    /// <summary>Takes the place off the ground.</summary>
    public void Clear() => triangle = null;

    /// <summary>The place after a way in the space of the mesh.</summary>
    public static NavPos operator +(NavPos place, Vector3 delta)
    {
        place.Move(delta);
        return place;
    }

    /// <summary>Whether two places are on the same triangle and as good as at the same point.</summary>
    public readonly bool Equals(NavPos other) => triangle == other.triangle && xz.Near(other.xz);

    public override readonly bool Equals(object? other) => other is NavPos place && Equals(place);

    /// <summary>A hash of the triangle alone, since points that are almost the same count as equal.</summary>
    public override readonly int GetHashCode() => triangle?.GetHashCode() ?? 0;

    public static bool operator ==(NavPos a, NavPos b) => a.Equals(b);

    public static bool operator !=(NavPos a, NavPos b) => !a.Equals(b);
}
