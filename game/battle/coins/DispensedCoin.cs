namespace Varnhold.Skerrywar.CoinDispensing;

/// <summary>A coin over a house that was saved, or a token over stones that were held.</summary>
public sealed class DispensedCoin : DefaultPoolableMono
{
    static readonly int disappearState = Animator.Id("Disappear"), redId = Animator.Id("Red");

    float height, speed;

    /// <summary>Lets the coin come up to a height over what it hangs below.</summary>
    /// <param name="distance">How far below that it begins.</param>
    /// <param name="speed">In units a second, also while the game rests.</param>
    public void RiseTo(float height, float distance, float speed)
    {
        (this.height, this.speed) = (height, speed);
        Transform.LocalPosition = Vector3.UnitY * (height - distance);
    }

    protected override void OnUpdate()
    {
        var at = Transform.LocalPosition;
        if (at.Y < height) Transform.LocalPosition = at with { Y = Math.Min(at.Y + speed * Time.RealDelta, height) };
    }

    /// <summary>Lets the coin fade away.</summary>
    public void Vanish() => Get<Animator>()!.Play(disappearState);

    /// <summary>Shows a coin that comes from a stone. It glows while its column grows.</summary>
    public void SetRed(bool value) => Get<Animator>()!.Set(redId, value);
}
