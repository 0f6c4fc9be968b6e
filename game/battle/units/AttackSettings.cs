namespace Varnhold.Skerrywar;

/// <summary>How strong one blow or missile is.</summary>
public struct AttackSettings(float damage, float knockback, float launchImpulse, float stun)
{
    /// <summary>Damage, as a share of a usual soldier's health.</summary>
    public float damage = damage;

    /// <summary>How fast the hit throws back somebody of usual size.</summary>
    public float knockback = knockback;

    /// <summary>How hard the hit throws somebody into the air; 0 for one that lifts nobody off the ground.</summary>
    public float launchImpulse = launchImpulse;

    public float stun = stun;

    readonly Vector4 Values => new(damage, knockback, launchImpulse, stun);

    static AttackSettings Of(Vector4 values) => new(values.X, values.Y, values.Z, values.W);

    public static AttackSettings Sum(AttackSettings a, AttackSettings b) => Of(a.Values + b.Values);

    /// <summary>Multiplies each strength of one hit by that of the other.</summary>
    public static AttackSettings Product(AttackSettings a, AttackSettings b) => Of(a.Values * b.Values);

    public static AttackSettings Scaled(AttackSettings a, float factor) => Of(a.Values * factor);
}
