using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>
/// The one place where screens ask for films that bring a gift. The server alone decides what a film brings. As long as no network shows
/// films, none is available.
/// </summary>
public sealed class ADManager : Singleton<ADManager>
{
    /// <summary>How often the server is asked for a gift, and the seconds between: it hears of a film later than the player.</summary>
    const int mostQueries = 10;

    const float queryPause = 1;

    /// <summary>Films that the player has seen or skipped, and whose gift is on its way.</summary>
    readonly HashSet<Film> owed = [];

    /// <summary>The networks that can show films.</summary>
    public readonly List<AdService> services = [];

    /// <summary>Whether films bring gifts here at all: somebody shows them, or the player has the right to skip them.</summary>
    public bool HasFilms => services.Count > 0 || PrivilegeManager.HasPrivilege(PrivilegeKind.SkipAD);

    /// <summary>Whether a screen already waits for what a film has brought.</summary>
    public static bool IsOwed(Film film) => HasInstance && Instance.owed.Contains(film);

    /// <summary>A film's place in the table, if it is one for the platform that the game runs on.</summary>
    static AdInfoItem? FindPlacement(Film film) =>
        AdInfo.Instance.Find(film) is { } row && (PlatformSettings.Instance.Platform is not { } here || IsFor(here, row)) ? row : null;

    /// <summary>The table names one store for all films. The other one shows the same.</summary>
    static bool IsFor(PlatformBase platform, AdInfoItem row) =>
        row.PlatformId == (int)(platform is StorePlatform ? PlatformKind.GooglePlay : platform.platformKind)
        && row.ChannelId == (int)AdServiceKind.E_GOOGLE_ADMOB;

    /// <summary>How often the player may still watch a film today.</summary>
    public static int TimesLeft(Film film) =>
        DataManager.Player is not { } player || FindPlacement(film) is not { Available: > 0 } row ? 0
        : row.MaxTimes <= 0 ? int.MaxValue : Math.Max(0, row.MaxTimes - player.adverts.LookCountOf(film));

    /// <summary>Whether the player may watch a film today. He may still have to wait for it.</summary>
    public bool IsAvailable(Film film) =>
        TimesLeft(film) > 0 && FindPlacement(film) is { } row
        && (PrivilegeManager.HasPrivilege(PrivilegeKind.SkipAD) || services.Exists(service => service.IsReady(row)));

    /// <summary>Lets the networks get the films ready that the player may soon want to see.</summary>
    public static void RequestAds(AdRequestTiming moment)
    {
        if (!HasInstance) return;
        foreach (var row in AdInfo.Instance._table)
            if (row.RequestTiming.Contains((int)moment) && FindPlacement((Film)row.number) is { Available: > 0 })
                foreach (var service in Instance.services) service.Preload(row);
    }

    /// <summary>
    /// Shows a film and fetches its gift. Players who have bought the right to skip films get the gift at once. A tip tells who gets none.
    /// </summary>
    /// <param name="context">The island, for films that belong to a battle.</param>
    /// <param name="onEnd">Told what the film has brought; nothing if it wasn't seen to its end, or the server knows of no gift.</param>
    public void PlayAd(Film film, string context, Action<AdvertInfoPush?>? onEnd = null)
    {
        if (owed.Contains(film)) return;
        if (!IsAvailable(film))
        {
            LoggerHelper.Info($"playAd {film} No Service showed");
            End(null);
        }
        else if (PrivilegeManager.HasPrivilege(PrivilegeKind.SkipAD))
        {
            var waitingSince = ServerClock.NowMs;
            owed.Add(film);
            new SkipAdvertCommand(film, context)
            {
                onSkipped = () => StartRoutine(FetchGift(film, waitingSince, End)),
                onFailure = _ =>
                {
                    owed.Remove(film);
                    End(null);
                },
            }.Send();
        }
        else
        {
            var row = FindPlacement(film)!;
            var waitingSince = ServerClock.NowMs;
            var isOver = false;
            services.Find(service => service.IsReady(row))!.Show(row, context, rewardEarned => GameMaster.PostToMainThread(() =>
            {
                if (isOver) return;
                isOver = true;
                if (!rewardEarned) End(null);
                else if (owed.Add(film)) StartRoutine(FetchGift(film, waitingSince, End));
            }));
        }

        void End(AdvertInfoPush? gift)
        {
            if (gift is null) LoginHub.ShowNotice?.Invoke("UI/Common/PlayAdError", NoticeStyle.Normal);
            onEnd?.Invoke(gift);
        }
    }

    /// <param name="waitingSince">When the film began, or the wish to skip it: the server counts views since then.</param>
    IEnumerator FetchGift(Film film, long waitingSince, Action<AdvertInfoPush?> onEnd)
    {
        var waiting = LoadingManager.Instance.PushRequest(LoadingReason.WAIT_AD_AWARD);
        AdvertInfoPush? gift = null;
        for (var query = 0; query < mostQueries; query++)
        {
            if (query > 0) yield return Wait.RealSeconds(queryPause);
            var answer = new Answer<Error?>();
            new GetAdvertPushInfoCommand(film, waitingSince)
            {
                callback = reply =>
                {
                    gift = reply.Info;
                    answer.Give(null);
                },
                onFailure = answer.Give,
            }.Send();
            yield return answer;
            if (answer.value is not { Code: GetAdvertPushInfoCommand.notKnownYet }) break;
        }
        LoadingManager.Instance.RemoveRequest(waiting);
        owed.Remove(film);
        onEnd(gift);
    }
}
