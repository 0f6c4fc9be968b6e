using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Which films the player has watched, and which gifts he may claim for them.</summary>
public sealed class AdvertCounters
{
    readonly Dictionary<int, AdvertInfo> adverts = [];

    public event Action? changed;

    /// <summary>Number of films that were watched but not yet exchanged for a gift.</summary>
    public int remainLookCount { get; private set; }

    public int todayClaimTimes { get; private set; }

    static int LooksForAClaim => ConfigInfo.Of(Setting.FilmsForGems)[0];

    static int ClaimsADay => ConfigInfo.Of(Setting.FilmsForGems)[2];

    public AdvertCounters(AdvertInfoList? list) => Reset(list);

    public void Reset(AdvertInfoList? list)
    {
        adverts.Clear();
        foreach (var advert in list?.Advert ?? []) adverts[advert.Id] = advert;
        (remainLookCount, todayClaimTimes) = (list?.RemainLookCount ?? 0, list?.TodayClaimTimes ?? 0);
    }

    public int LookCountOf(Film film) => adverts.GetValueOrDefault((int)film)?.LookCount ?? 0;

    /// <summary>When the player has last watched a film, in the server's milliseconds; 0 if never.</summary>
    public long LastLookOf(Film film) => adverts.GetValueOrDefault((int)film)?.LastLookTime ?? 0;

    public void UpdateAdvert(AdvertInfo info)
    {
        var more = info.LookCount - LookCountOf((Film)info.Id);
        adverts[info.Id] = info;
        if (more == 0) return;
        remainLookCount += more;
        changed?.Invoke();
    }

    public void CountClaim() => todayClaimTimes++;

    public void ConsumeClaim()
    {
        remainLookCount = Math.Max(0, remainLookCount - LooksForAClaim);
        changed?.Invoke();
    }

    /// <param name="showTip">Whether the player is told if there are no more gifts today.</param>
    public bool CanClaim(bool showTip)
    {
        if (todayClaimTimes < ClaimsADay) return remainLookCount >= LooksForAClaim;
        if (showTip) LoginHub.ShowNotice?.Invoke("Error/39", NoticeStyle.Normal);
        return false;
    }
}
