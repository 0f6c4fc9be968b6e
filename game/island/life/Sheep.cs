namespace Varnhold.Skerrywar;

/// <summary>A sheep grazes, looks up now and then, and walks a few steps to better grass. In snow none are seen.</summary>
public sealed class Sheep : Component
{
    /// <summary>How far the sheep strays from where it was put, in units.</summary>
    const float range = 0.22f;

    const float speed = 0.09f, hop = 0.012f, hopsPerUnit = 60;

    /// <summary>The sheep's pictures, each looking to the right and to the left.</summary>
    public Mesh[] grazing = [], looking = [];

    public MeshRenderer body = null!;

    Vector3 home, goal, place;
    int side;
    float wait;

    protected override void OnStart()
    {
        home = goal = place = Transform.LocalPosition;
        side = Chance.Main.Int(2);
        Rest();
    }

    void Rest()
    {
        wait = Chance.Main.Float(2, 9);
        body.Mesh = (Chance.Main.Float() < 0.6f ? grazing : looking)[side];
    }

    protected override void OnUpdate()
    {
        if (wait > 0)
        {
            wait -= Time.Delta;
            if (wait > 0) return;
            if (Chance.Main.Bool()) Rest();
            else SetOut();
            return;
        }
        var way = goal - place;
        var step = speed * Time.Delta;
        if (way.Length() <= step)
        {
            Transform.LocalPosition = place = goal;
            Rest();
            return;
        }
        place += way.Normalised() * step;
        Transform.LocalPosition = place + new Vector3(0, hop * MathF.Abs(MathF.Sin((goal - place).Length() * hopsPerUnit)), 0);
    }

    void SetOut()
    {
        goal = home + (Chance.Main.InUnitDisc() * range).FromGround2D();
        var toTheRight = Camera.Main is { } camera ? Vector3.Transform(Vector3.UnitX, camera.Transform.Rotation) : Vector3.UnitX;
        side = Vector3.Dot(goal - place, toTheRight) < 0 ? 1 : 0;
        body.Mesh = looking[side];
    }
}
