namespace Varnhold.Skerrywar.UI;

/// <summary>The hero who is being trained, on his banner, which hangs from the top of the screen.</summary>
public sealed class HeroCloth : Component
{
    public const float width = 621;

    /// <summary>Its distance from the left on tall screens. There the card stands below it.</summary>
    public const float tallLeft = 310;

    /// <summary>There, distance of the card from the top.</summary>
    public const float tallCard = 1090;

    const float faceSize = 688, faceTop = 255, side = 933, tip = 1021;

    /// <summary>How far the cloth hangs above the sheet, so that it reaches the top of the highest screens.</summary>
    const float beyond = 700;

    readonly Label heroName = Lettering.Name(default, Lettering.topTitle, Palette.paper);
    readonly Label heroClass = Lettering.Plain(default, 44, Palette.paper, TextAlignment.MiddleCentre);
    readonly Portrait face = new() { CatchesPointer = false }, pattern = new() { CatchesPointer = false };
    Banner cloth = null!;

    /// <summary>Lets the sheet with the hero, his places and the card about one of them stand on tall screens.</summary>
    /// <param name="below">Height of what stands below the card.</param>
    public static TallSheet Stand(SceneObject card, float below = 0)
    {
        card.Add(new TallPlace(Place.At(tallLeft, tallCard, UpgradeInfo.width, UpgradeInfo.height)));
        return new() { size = new(TallPlace.width, tallCard + UpgradeInfo.height + below + 40), top = TallPlace.row, edge = 0 };
    }

    /// <param name="left">Its distance from the left edge of the sheet.</param>
    public static SceneObject Build(float left, out HeroCloth hero)
    {
        const float line = 2.5f, half = width / 2 - line, middle = faceTop + faceSize / 2;
        const float point = (tip - side) / (tip + beyond);
        var banner = Banner.Hanging(Place.At(0, -beyond, width, tip + beyond), Cloth.tide, point);
        hero = new() { cloth = banner.Get<Banner>()! };
        hero.face.outline = hero.pattern.outline =
        [
            new(-half, middle + beyond), new(half, middle + beyond), new(half, middle - side), new(0, middle - tip + line),
            new(-half, middle - side),
        ];
        return new("Hero", Place.At(left, 0, width, 1080))
        {
            hero, banner, new TallPlace(Place.At(tallLeft, 0, width, 1080)),
            new SceneObject("Pattern", Place.At((width - faceSize) / 2, faceTop, faceSize, faceSize)) { hero.pattern },
            new SceneObject("Seam", Place.At(0, -beyond, width, tip + beyond)) { Banner.Stitches(point) },
            new SceneObject("Face", Place.At((width - faceSize) / 2, faceTop, faceSize, faceSize)) { hero.face },
            new SceneObject("Name", Place.AcrossTop(40, 64, 120)) { hero.heroName },
            new SceneObject("Class", Place.AcrossTop(40, 180, 56)) { hero.heroClass },
        };
    }

    public void Show(HarbingerData hero, HeroLifeState state = HeroLifeState.Alive)
    {
        var likeness = Portraits.Of(hero.Id).As(state);
        (cloth.cloth, pattern.likeness) = (likeness.cloth with { pattern = null! }, new() { cloth = likeness.cloth });
        face.likeness = likeness with { cloth = default };
        heroName.Colour = heroClass.Colour = likeness.cloth.letters;
        (heroName.words, heroClass.words) = (hero.name, Proto.ClassJobInfo.Instance.Find((int)hero.classJob)!.NameKey);
    }
}
