using Proto;
using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>A gift costs the press that took it, and no second one unless there is something to read.</summary>
public sealed class GiftCardTests
{
    const int key = 2, soup = 5;

    static Reward Currency(ResourceId kind, int count) =>
        new()
        {
            Type = ERewardType.ResourceType, Id = (int)kind, RewardCount = count,
            Resource = new() { ConfigId = (int)kind, Count = count }
        };

    static Reward Thing(int id, int count) => new()
    {
        Type = ERewardType.ItemType, Id = id, RewardCount = count, Item = new() { Uuid = 7000 + id, ConfigId = id, Count = count },
    };

    [Fact]
    public void Coins_need_no_press_and_things_wait_together()
    {
        using var play = new Play("--size", "320x160") { isHidden = true };
        play.WaitFor(static () => DataManager.Player is not null && TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        var (card, seen) = (RewardManagerUIMenu.instance, 0);
        HandBookUI.instance.OpenMenu();
        play.Seconds(0.5);

        Give(Currency(ResourceId.Gold, 20), Currency(ResourceId.DivineEssence, 3));
        play.Frames(2);
        Assert.True(card.Object.Active && HandBookUI.instance.isTop);
        play.Seconds(1);
        Assert.Equal((1, false), (seen, card.Object.Active));

        Give(Currency(ResourceId.Gold, 20), Thing(key, 1));
        Give(Currency(ResourceId.Gold, 5), Thing(soup, 1));
        play.Seconds(1);
        Assert.True(card.isTop && card.Get<CanvasGroup>()!.BlocksPointer);
        Assert.Equal(["25", "1", "1"], card.AllBelow<BaseItemPoolItem>().Select(static cell => cell.m_CountLB.Value));
        card.CloseMenu();
        Assert.Equal(3, seen);
        play.Seconds(0.5);
        Assert.False(card.isOpen);

        void Give(params Reward[] gifts) =>
            RewardManager.Instance.ApplyRewards(new() { Reward = { gifts } }, showMenu: true, onDone: () => seen++);
    }

    [Fact]
    public void Many_gifts_are_seen_from_the_first_one_on()
    {
        using var play = new Play("--size", "320x160") { isHidden = true };
        play.WaitFor(static () => DataManager.Player is not null && TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        RewardManager.Instance.Show(new() { Reward = { Enumerable.Range(11, 8).Select(static ribbon => Thing(ribbon, 1)) } });
        play.Seconds(1);
        Assert.Equal(0, RewardManagerUIMenu.instance.GetBelow<ScrollView>()!.HorizontalPosition, 0.01f);
    }

    /// <summary>Wherever gifts are seen before they are won, a press on one says what it is for.</summary>
    [Fact]
    public void Any_gift_can_be_pressed_to_learn_what_it_is_for()
    {
        using var play = new Play("--size", "320x160") { isHidden = true };
        play.WaitFor(static () => DataManager.Player is { signIn.loginDay: 1, mail.Mails.Count: 1 }
            && TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        var bubble = BaseItemManager.Instance.Object.Child("DesNode")!;
        DataManager.Player!.UpdateLevels([new StoryInfo { StoryId = 1, IsWin = true }, new StoryInfo { StoryId = 2, IsWin = true }]);
        NewsMenu.instance.OpenMenu();
        play.Seconds(0.5);
        Ask(NewsMenu.instance.GetBelow<MailDetailUI>()!.GetBelow<Prizes>()!, "TABLE/ITEM/3/TEXT");
        Ask(NewsMenu.instance.AllBelow<TaskTypeContentInfo>()[0].GetBelow<Prizes>()!);
        Ask(NewsMenu.instance.AllBelow<WarTokenUIMenuRewardItem>()[2].GetBelow<Prizes>()!);
        play.Click(NewsMenu.instance.AllBelow<TaskTypeContentInfo>()[0].Object.Child("Cell")!.Transform.Position.XY());
        Assert.Contains("Not done yet", TipsManagerUIMenu.Instance.AllBelow<Label>().Select(static label => label.Value));
        NewsMenu.instance.CloseMenu();

        SignInUIContainer.instance.OpenMenu();
        play.Seconds(0.5);
        Ask(SignInUIContainer.instance.AllBelow<SignInDayCell>()[3]);

        void Ask(Component gift, string? text = null)
        {
            gift.GetBelow<UIClickable>()!.OnClick();
            Assert.True(bubble.Active, gift.Object.Name);
            var said = bubble.AllBelow<Varnhold.Skerrywar.UI.Label>().Select(static label => label.words.text).ToList();
            Assert.DoesNotContain("", said);
            if (text is not null) Assert.Contains(text, said);
            BaseItemManager.Instance.CloseDes();
        }
    }
}
