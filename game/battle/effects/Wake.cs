namespace Varnhold.Skerrywar;

/// <summary>Draws the trail that a ship leaves on the water.</summary>
/// <remarks>
/// The component only notes where the ship was and when; the shader makes lines of foam of it. The notes go round in a ring, in which each
/// has two corners, one for either side. The newest pair goes with the ship.
/// </remarks>
public sealed class Wake : Component
{
    const int segments = 100, indices = segments * 6;

    static readonly ShaderId levelTime = "_LevelTime";

    /// <summary>How far the trail reaches to either side where it begins.</summary>
    public float width = 1;

    /// <summary>How far the ship goes before the next note.</summary>
    public float segmentLength = 0.2f;

    /// <summary>A ship that lies still for so many seconds has no trail any more.</summary>
    public float idleLifetime = 20;

    Mesh? mesh;
    int head;
    Vector3 lastSegmentPosition;
    double lastSegmentTime;

    protected override void OnStart()
    {
        (lastSegmentPosition, lastSegmentTime) = (Transform.Position, Time.Now);
        mesh = GetAbove<Island>()!.meshPool.Get();
        mesh.AddVertices(2 * segments).Clear();
        mesh.AddIndices(indices).Clear();
        mesh.Bounds = new(default, new(1000));   // the shader moves the corners, which stay in the middle of the world
        Get<MeshRenderer>()!.Mesh = mesh;
    }

    protected override void OnEnable() => lastSegmentTime = Time.Now;

    protected override void OnLateUpdate()
    {
        Shader.Globals.Set(levelTime, (float)Time.SinceLevelLoad);
        if (Vector3.DistanceSquared(lastSegmentPosition, Transform.Position) > segmentLength * segmentLength) BeginSegment();
        else if (GetAbove<Island>() is { raidsPaused: true }) lastSegmentTime = Time.Now;    // the ship only waits
        else if (Time.Now - lastSegmentTime > idleLifetime) Object.Active = false;

        var (place, right) = (Transform.Position.ToGround2D(), Transform.Right.ToGround2D());
        for (var side = 0; side < 2; side++)
        {
            ref var corner = ref mesh!.Vertices[2 * head + side];
            var sign = 1 - 2 * side;
            (corner.Uv0, corner.Uv2, corner.Uv3) = (new(sign, (float)Time.SinceLevelLoad), place, right * sign);
        }
        mesh!.Changed();
    }

    void BeginSegment()
    {
        (lastSegmentPosition, lastSegmentTime) = (Transform.Position, Time.Now);
        var before = 2 * head;
        head = (head + 1) % segments;
        var now = 2 * head;
        ReadOnlySpan<int> strip = [before + 1, now + 1, before, before, now + 1, now];
        strip.CopyTo(mesh!.Indices[(before * 3)..]);
        mesh.Indices.Slice(now * 3, 6).Clear();   // the newest note is not joined to the oldest
        mesh.Vertices[now].Uv1 = mesh.Vertices[now + 1].Uv1 = new(width, 0);
    }

    protected override void OnDestroy()
    {
        if (GetAbove<Island>() is { levelNode.campaign: not null } island) island.meshPool.Return(ref mesh);
    }
}
