using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>How many houses of one type there are, and what they bring.</summary>
public sealed class CampaignMapOnHookContainerHouseInfo : Component
{
    public const float height = 112;
    const float width = 272;

    readonly Label count = Lettering.Name(default, Lettering.figure, alignment: TextAlignment.MiddleLeft);
    readonly Label income = Lettering.Plain(default, 36, Palette.softInk);
    Image picture = null!;

    public static CampaignMapOnHookContainerHouseInfo Make()
    {
        var row = new CampaignMapOnHookContainerHouseInfo();
        var house = Marks.Icon(Place.At(14, 8, 96, 96), "house-1");
        row.picture = house.Get<Image>()!;
        _ = new SceneObject("House", new RectTransform { SizeDelta = new(width, height) })
        {
            row, Panels.Cell(), house,
            new SceneObject("Count", Place.At(122, 8, 140, 50)) { row.count },
            new SceneObject("Income", Place.At(122, 56, 140, 46)) { row.income },
        };
        return row;
    }

    /// <param name="income">What all of them bring in an hour, in parts of a coin. The player's prosperity adds to it.</param>
    public void Fill(int type, int count, long income)
    {
        var parts = ConfigInfo.Instance.Find((int)Setting.HarvestParts)?.Params is [> 0 and var number, ..]
            ? number : double.PositiveInfinity;
        picture.Sprite = Pictures.Named(HouseTypeInfo.Instance.Find(type)!.HouseIcon);
        this.count.words = Words.Plain($"×{count}");
        var prosperity = DataManager.Player!.GetProsperity().count;
        this.income.words = Words.Plain(CampaignMapOnHookContainer.AnHour((prosperity / 1000 + 1) * (income / parts)));
    }
}
