namespace Engine;

public enum EmitForm { Point, Ball, Box, Disc, Ring, Cone }

/// <summary>Where particles start and which way they set off. Flat shapes lie across the object's forward axis.</summary>
public readonly record struct EmitShape(EmitForm Form, Vector3 Size, float Angle = 0)
{
    /// <summary>Particles start at one point and go in all directions.</summary>
    public static EmitShape Point => new(EmitForm.Point, default);

    /// <summary>Particles start anywhere inside and go outwards.</summary>
    public static EmitShape Ball(float radius) => new(EmitForm.Ball, new(radius));

    /// <summary>Particles start anywhere inside and all go forwards.</summary>
    public static EmitShape Box(Vector3 size) => new(EmitForm.Box, size);

    /// <summary>Particles start anywhere on the disc and go outwards.</summary>
    public static EmitShape Disc(float radius) => new(EmitForm.Disc, new(radius));

    /// <summary>Particles start on the ring and go outwards.</summary>
    public static EmitShape Ring(float radius) => new(EmitForm.Ring, new(radius));

    /// <summary>Particles start on a disc and go forwards, towards its rim up to <paramref name="angle"/> degrees aside.</summary>
    public static EmitShape Cone(float angle, float radius = 0) => new(EmitForm.Cone, new(radius), angle);

    internal (Vector3 Position, Vector3 Direction) Draw(Chance chance)
    {
        switch (Form)
        {
            case EmitForm.Ball:
                var inside = chance.InUnitSphere();
                return (inside * Size, inside.Normalised());
            case EmitForm.Box:
                return (new Vector3(chance.Float(-0.5f, 0.5f), chance.Float(-0.5f, 0.5f), chance.Float(-0.5f, 0.5f)) * Size, Vector3.UnitZ);
            case EmitForm.Disc:
                var on = chance.InUnitDisc().WithZ();
                return (on * Size, on.Normalised());
            case EmitForm.Ring:
                var edge = chance.OnUnitCircle().WithZ();
                return (edge * Size, edge);
            case EmitForm.Cone:
                var start = chance.InUnitDisc().WithZ();
                var aside = MathF.Tan(Math.Min(Angle, 89) * Maths.DegreesToRadians);
                return (start * Size, (Vector3.UnitZ + start * aside).Normalised());
            default:
                return (default, chance.OnUnitSphere());
        }
    }
}
