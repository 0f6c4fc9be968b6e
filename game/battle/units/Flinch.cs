namespace Varnhold.Skerrywar;

/// <summary>Lets a soldier bend away from a blow that he survives, so that one sees who was hit.</summary>
public sealed class Flinch : AgentComponent, Agent.IPostAttack
{
    /// <summary>How far the head goes, in heights of the soldier: for the least blow, and for one that nearly kills.</summary>
    const float least = 0.3f, most = 0.55f;

    Billboard? figure;

    protected override void Setup() => figure = GetBelow<Billboard>();

    public void PostAttack(in Attack attack, float knockback, ref bool goOn)
    {
        if (attack.damage > 0 && figure is not null)
            figure.lean = attack.direction.Flatten().Normalised() * Maths.Lerp(least, most, Math.Min(1, attack.damage));
    }
}
