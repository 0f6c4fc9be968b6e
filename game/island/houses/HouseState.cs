namespace Varnhold.Skerrywar;

/// <summary>What is saved about a house.</summary>
public struct HouseState(House house)
{
    public enum HouseCondition : byte { Intact = 0, Pillaged = 1, Saved = 2 }

    public HouseCondition condition;
    public byte value = (byte)Math.Clamp(house.coins, 0, byte.MaxValue);
    public int type = house.houseType;
}
