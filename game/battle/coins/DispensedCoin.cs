namespace Varnhold.Skerrywar.CoinDispensing;

/// <summary>A coin over a house that was saved.</summary>
public sealed class DispensedCoin : Component, IPoolable
{
    static readonly int disappearState = Animator.Id("Disappear"), redId = Animator.Id("Red");

    /// <summary>Fades away.</summary>
    public void Vanish() => Get<Animator>()!.Play(disappearState);

    /// <summary>It comes out of a stone, and glows as long as its column grows.</summary>
    public void SetRed(bool value) => Get<Animator>()!.Set(redId, value);

    public void OnRemoved() => Object.Active = true;

    public void OnReturned() => Object.Active = false;
}
