namespace Varnhold.Skerrywar.ScriptAnimations;

/// <summary>Blends a colour into another, quickly at first.</summary>
[ByValue]
public sealed class LerpTowardsColor : ITargetAnimFuncs<Colour>
{
    public static readonly LerpTowardsColor standard = new(20);

    /// <summary>Share of the distance covered in a second.</summary>
    public float lerp = 10;

    public LerpTowardsColor() { }

    public LerpTowardsColor(float lerp) => this.lerp = lerp;

    public Colour UpdateCurrent(Colour current, Colour target, float dt) => Colour.Lerp(current, target, lerp * dt);

    public bool ShouldTrigger(Colour current, Colour target) => Distance(current, target) < 0.1f;

    public bool IsDone(Colour current, Colour target) => Distance(current, target) < 0.001f;

    /// <summary>How far two colours are apart: the channel that differs most decides.</summary>
    static float Distance(Colour a, Colour b)
    {
        var d = Vector4.Abs(a.Vector - b.Vector);
        return Math.Max(Math.Max(d.X, d.Y), Math.Max(d.Z, d.W));
    }
}
