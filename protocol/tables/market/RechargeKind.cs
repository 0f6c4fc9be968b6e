namespace Proto;

/// <summary>What is sold for money. The month card counts as a WEEK_CARD, since the market lists those as cards.</summary>
public enum RechargeKind
{
    DIAMOND,
    MONTH_CARD,
    WEEK_CARD,
    AD,
    STORY_RACE,
    DAILY_PURCHASE_LIMITLY = 11,
    WEEKLY_PURCHASE_LIMITLY,
    MONTHLY_PURCHASE_LIMITLY,
    ONCE_PURCHASE_LIMITLY,
    DEPRECATE = 100,
    IOS_COMPENSATE,
}
