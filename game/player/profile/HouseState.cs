namespace Varnhold.Skerrywar;

/// <summary>What is saved about a house.</summary>
[DumpAsText]
public struct HouseState
{
    /// <summary>What the last battle has made of the house.</summary>
    public enum HouseCondition : byte { Intact = 0, Pillaged = 1, Saved = 2 }

    public HouseCondition condition;

    /// <summary>How many coins the house is worth.</summary>
    public byte value;

    public int type;

    /// <summary>The ground below the house: x and z on the island.</summary>
    public float xMin, yMin, width, height;

    /// <param name="bounds">The box around the house on its island.</param>
    public HouseState(int coins, int type, Box bounds)
    {
        value = (byte)Math.Clamp(coins, 0, byte.MaxValue);
        this.type = type;
        UpdateFootprint(bounds);
    }

    public readonly int availableCoins => condition == HouseCondition.Intact ? value : 0;

    public Rect rect
    {
        readonly get => new(xMin, yMin, width, height);
        set => (xMin, yMin, width, height) = value;
    }

    public void UpdateFootprint(Box bounds) => rect = Rect.Between(bounds.Min.ToGround2D(), bounds.Max.ToGround2D());

    public override readonly string ToString() => $"{condition} - {value} coins, {rect}";
}
