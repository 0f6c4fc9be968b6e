namespace Varnhold.Skerrywar;

/// <summary>An effect made of particles. Its copy is ready before the first battle, see <see cref="ReusableEffectManager"/>.</summary>
public sealed class ReusableParticle : ReusableEffect;
