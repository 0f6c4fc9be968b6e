using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>On how many days the player has come, and which of the first seven days' gifts he has taken.</summary>
public sealed class SignInManager
{
    public const int giftDays = 7;

    public List<int> receivedDays { get; } = [];

    public int loginDay { get; private set; }

    public void ApplyInfo(SevenDayInfoResponse reply)
    {
        receivedDays.Clear();
        receivedDays.AddRange(reply.ReceiveDay);
        loginDay = reply.LoginDay;
    }

    public bool HasDaysLeft() => receivedDays.Count < giftDays;

    /// <summary>The days whose gifts wait for the player.</summary>
    public IEnumerable<int> ClaimableDays => Enumerable.Range(1, Math.Min(loginDay, giftDays)).Except(receivedDays);

    public bool HasClaimableDay() => ClaimableDays.Any();
}
