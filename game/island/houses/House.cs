namespace Varnhold.Skerrywar;

/// <summary>A house that raiders burn and defenders save.</summary>
public sealed class House : Component
{
    /// <summary>Which of the kinds of houses it is.</summary>
    public int houseType;

    public int coins = 1;

    /// <summary>Where its smoke rises.</summary>
    public Vector3 smokePoint => Transform.Position;

    public bool IsCollapsed => false;
}
