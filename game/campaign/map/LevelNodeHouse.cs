using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>A house on the picture of a level on the map.</summary>
public sealed class LevelNodeHouse : ChildComponent<LevelNode>, IPoolable
{
    /// <summary>Units of the picture for each unit of the island, and how much larger than a house its mark is.</summary>
    const float pictureScale = 10, growth = 1.5f, rim = 0.6f;

    public LevelNodeHouse Place(LevelNode level, HouseState house)
    {
        SetParent(level);
        var place = (RectTransform)Transform;
        place.SizeDelta = (house.rect.Size * growth + new Vector2(rim)) * pictureScale;
        place.LocalPosition = new(house.rect.Centre * pictureScale, place.LocalPosition.Z);
        Object.Active = true;
        return this;
    }

    /// <param name="fill">How much of the inside is seen.</param>
    public void SetLook(Colour colour, bool hasShadow, float fill)
    {
        Get<Image>()!.Colour = colour;
        Get<DistanceFieldSettings>()!.fill = fill;
        Get<Shadow>()!.Enabled = hasShadow;
    }

    public void OnRemoved() => Object.Active = true;

    public void OnReturned() => Object.Active = false;
}
