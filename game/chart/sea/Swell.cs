namespace Varnhold.Skerrywar.UI;

/// <summary>Lets a ship on the chart rise, sink and roll a little where it lies.</summary>
public sealed class Swell : Component
{
    const float rise = 3, roll = 2.2f;

    Vector3 place;

    protected override void OnStart() => place = Transform.LocalPosition;

    protected override void OnUpdate()
    {
        var time = (float)Time.RealNow * 1.3f + place.X * 0.01f + place.Y * 0.02f;    // no two ships move alike
        Transform.LocalPosition = place + new Vector3(0, rise * MathF.Sin(time), 0);
        Transform.LocalEuler = new(0, 0, roll * MathF.Cos(time * 0.8f));
    }
}
