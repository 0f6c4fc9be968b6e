namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>Somebody who fights, as far as the looks of his hero need to know him.</summary>
public abstract class Soldier : Component
{
    /// <summary>Arms him as his hero's level allows.</summary>
    public abstract void SetLevel(int level);

    public abstract void UpdateVisuals();
}
