namespace Varnhold.Skerrywar;

/// <summary>All that the server tells of the player without being asked.</summary>
public static class PlayerPushes
{
    public static PushHandler[] All =>
    [
        new InitPushHandler(), new MailPushHandler(), new AdvertInfoPushHandler(),
        new RechargeAwardPushHandler(), new CostListPushHandler(), new TaskInfoPushHandler(),
    ];
}
