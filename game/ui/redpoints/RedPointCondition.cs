namespace Varnhold.Skerrywar.UI;

/// <summary>What can light a dot.</summary>
public enum RedPointCondition
{
    Null = 0, HasNewUnreadMail = 1, HasHeroCanCombine = 2, HasSignInRewardCanGet = 3, ShopHasGoldBox = 4, ShopHasSilverBox = 5,
    ShopHasAdBox = 6, TaskHasFinishedAd = 7, TaskHasFinishedDay = 8, TaskHasFinishedMain = 9, HasWarTokenReward = 10, HasAllHeroUpJob = 11,
    HasOnBattleArrayUpStage = 12, HasOnBattleArrayUpSkill = 13, HasOnBattleArrayUpEquip = 14, HasOnBattleArrayUpAttack = 15,
    HasOnBattleArrayUpHp = 16, HasReceiveMonthCard = 17, HarvestIsFull = 18,
}
