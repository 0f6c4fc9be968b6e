namespace Varnhold.Skerrywar.CoinDispensing;

/// <summary>A coin over a house that was saved.</summary>
public sealed class DispensedCoin : DefaultPoolableMono
{
    static readonly int disappearState = Animator.Id("Disappear"), redId = Animator.Id("Red");

    /// <summary>Lets the coin fade away.</summary>
    public void Vanish() => Get<Animator>()!.Play(disappearState);

    /// <summary>Shows a coin that comes from a stone. It glows while its column grows.</summary>
    public void SetRed(bool value) => Get<Animator>()!.Set(redId, value);
}
