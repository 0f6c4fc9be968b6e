using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>On how many days the player has come, and which of the first seven days' gifts he has taken.</summary>
public sealed class SignInManager
{
    public List<int> receivedDays { get; } = [];

    public int loginDay { get; private set; }

    public void ApplyInfo(SevenDayInfoResponse reply)
    {
        receivedDays.Clear();
        receivedDays.AddRange(reply.ReceiveDay);
        loginDay = reply.LoginDay;
    }

    public bool HasDaysLeft() => receivedDays.Count < Limits.giftDays;

    /// <summary>The days whose gifts wait for the player.</summary>
    public IEnumerable<int> ClaimableDays => Enumerable.Range(1, Math.Min(loginDay, Limits.giftDays)).Except(receivedDays);

    public bool HasClaimableDay() => ClaimableDays.Any();
}
