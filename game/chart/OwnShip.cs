namespace Varnhold.Skerrywar.UI;

/// <summary>The player's ship on the chart. It lies at an island, and sails on to the next one when that opens.</summary>
public sealed class OwnShip : Component
{
    const float size = 0.56f;

    /// <summary>Where a ship lies beside its island: to the left of it, before the eye.</summary>
    static readonly Vector2 berth = new Vector2(-0.9f, -0.3f).Normalised();

    readonly SceneObject picture = ChartSigns.Ship("longship-own", default, 1);

    Vector2 from;
    float way = 1, seconds = 1;

    public OwnShip() =>
        _ = new SceneObject("Own ship", new RectTransform { LocalScale = new(size) }) { this, picture };

    /// <summary>The island at which the ship lies, or for which it is bound.</summary>
    public LevelVisuals? harbour { get; private set; }

    public bool isSailing => way < 1;

    public void LieAt(LevelVisuals island)
    {
        (harbour, way) = (island, 1);
        Place();
    }

    public void SailTo(LevelVisuals island, float seconds)
    {
        (from, harbour, way, this.seconds) = (Transform.LocalPosition.XY(), island, 0, seconds);
    }

    protected override void OnUpdate()
    {
        if (harbour is null) return;
        way = Math.Min(way + Time.RealDelta / seconds, 1);
        Place();
    }

    void Place()
    {
        const float bend = 0.12f;
        var end = harbour!.place + berth * (harbour.Reach(berth) - 4);
        var along = Maths.SmoothStep(0, 1, way);
        var aside = new Vector2(from.Y - end.Y, end.X - from.X) * bend * 4 * along * (1 - along);
        var place = way < 1 ? Maths.Lerp(from, end, along) + aside : end;
        if (isSailing) picture.Transform.LocalScale = new(end.X < from.X ? -1 : 1, 1, 1);
        else picture.Transform.LocalScale = Vector3.One;
        Transform.LocalPosition = place.WithZ();
    }
}
