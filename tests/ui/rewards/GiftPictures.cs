using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>All kinds of gifts on cards, for people to look at.</summary>
[Trait("Category", "Pictures")]
public sealed class GiftPictures
{
    const int ribbon = 11, horn = 101;

    [Theory]
    [InlineData("960x480")]
    [InlineData("480x800")]
    public void All_kinds_of_gifts(string size)
    {
        using var play = new Play("--size", size) { isHidden = true };
        play.WaitFor(static () => DataManager.Player is not null && TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        RewardManager.Instance.ApplyRewards(new()
        {
            Reward =
            {
                new Reward { Type = ERewardType.ItemType, Id = ribbon, RewardCount = 3,
                    Item = new() { Uuid = 7001, ConfigId = ribbon, Count = 3 } },
                new Reward { Type = ERewardType.ItemType, Id = horn, RewardCount = 1,
                    Item = new() { Uuid = 7002, ConfigId = horn, Count = 1 } },
                new Reward { Type = ERewardType.HeroType, Id = 1, RewardCount = 1, Hero = new() { Uuid = 7003, ConfigId = 1 } },
                new Reward { Type = ERewardType.HeroType, Id = 7, RewardCount = 1, Hero = new() { Uuid = 7004, ConfigId = 7 } },
            },
        }, showMenu: true);
        play.Seconds(1.5);
        play.Save($"gifts/card-{size}");
        RewardManagerUIMenu.instance.CloseMenu();
        WarTokenUIMenu.instance.OpenMenu();
        play.Seconds(1.5);
        play.Save($"gifts/trail-{size}");
    }
}
