using Proto;
using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>Pictures of the line-up, for people to look at.</summary>
[Trait("Category", "Pictures")]
public sealed class LineupPictures
{
    [Theory, InlineData("16-9", "1280x720"), InlineData("4-3", "960x720"), InlineData("21-9", "1260x540"), InlineData("tall", "480x800")]
    public void The_line_up(string name, string size)
    {
        Settings.Open(null);
        using var play = new Play("--size", size) { isHidden = true };
        play.OpenChart();
        Conquest.Win(4, play.WaitFor);
        DataManager.Player!.UpdateHarbingers([Friend(5, HeroClass.ARCHERY), Friend(6, HeroClass.PIKEMEN)]);
        ADManager.Instance.services.Add(new Cinema());
        CampaignMapUI.instance.Choose(CampaignManager.Instance.GetCampaign()!.levels[4]);
        play.WaitFor(static () => LoadoutUI.hasInstance && LoadoutUI.instance.isOpen);
        play.Seconds(5);
        play.Save($"lineup/{name}");
        foreach (var banner in LoadoutUI.instance.AllBelow<LoadoutUIListBanner>()) banner.ShowAttackBoosted();
        play.Seconds(1);
        play.Save($"lineup/{name}-stronger");
        LoadoutUI.instance.AllBelow<LoadoutUIListBanner>()[2].button.OnClick();
        play.Seconds(1);
        play.Save($"lineup/{name}-choices");
        LoadoutReplacePopup.instance.CloseMenu();
        LoadoutUI.instance.AllBelow<LoadoutUIListBanner>()[3].SetHero(null);
        LoadoutUI.instance.GetBelow<LoadoutFightTargetInfo>()!.Get<Qel.UISystem.UIClickable>()!.OnClick();
        LoadoutRewardUI.instance.ShowRewards(new()
        {
            Reward =
            {
                new Reward { Type = ERewardType.ResourceType, Resource = new() { ConfigId = (int)ResourceId.Gold }, RewardCount = 36 },
                new Reward { Type = ERewardType.ItemType, Item = new() { ConfigId = 2 }, RewardCount = 1 },
            },
        }, "5");
        play.Seconds(1);
        play.Save($"lineup/{name}-skipped");
        LoadoutRewardUI.instance.CloseMenu();
        play.Seconds(1);
        play.Save($"lineup/{name}-folded");
    }

    [Theory, InlineData("English"), InlineData("German"), InlineData("Arabic"), InlineData("English", "480x800")]
    public void The_line_up_of_a_voyage(string language, string size = "1280x720")
    {
        using var play = BeginVoyage(size, language);
        play.Seconds(5);
        play.Save($"lineup/voyage-{language}-{size}");
        LoadoutUI.instance.AllBelow<LoadoutUIListBanner>()[1].button.OnClick();
        play.Seconds(1);
        play.Save($"lineup/voyage-{language}-{size}-choices");
    }

    /// <summary>Sails to the first island with four heroes, of whom one can fight twice, and one has to rest.</summary>
    internal static Play BeginVoyage(string size, string language = "English")
    {
        var play = Game.VoyagePictures.Begin(size, "77", language);
        var crew = Profile.campaign!.heroes;
        (crew[3].recruited, crew[1].sortiesUsed, crew[0].sortiesAllowed) = (true, 1, 2);
        CampaignMapUI.instance.Choose(CampaignManager.Instance.GetCampaign()!.levels[0]);
        play.WaitFor(static () => VoyageStartMenu.instance.isTop);
        VoyageStartMenu.instance.AllBelow<UIClickable>().First(static control => control.Object.Name == "Sail").OnClick();
        play.WaitFor(static () => LoadoutUI.hasInstance && LoadoutUI.instance.isOpen);
        return play;
    }

    /// <summary>Has every film, so that the buttons for films are seen.</summary>
    sealed class Cinema : AdService
    {
        public override bool IsReady(AdInfoItem film) => true;

        public override void Show(AdInfoItem film, string context, Action<bool> onEnd) => onEnd(false);
    }

    static Hero Friend(int id, HeroClass job) => new()
    {
        Uuid = 1000 + id, ConfigId = id, StageType = (int)job, StageLevel = 1, HpLevel = 3, AttackLevel = 2, Morale = 60,
    };
}
