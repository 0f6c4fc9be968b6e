using Proto;

namespace Varnhold.Skerrywar;

/// <summary>Films of a network. Whoever connects one sets its functions; until then it has none.</summary>
public class AdSdkService : AdService
{
    /// <summary>Real seconds between two looks whether a film has come.</summary>
    const float pause = 0.1f;

    /// <summary>Gets the network ready at the start of the game, and calls back when it is.</summary>
    public static Action<Action>? InitSdk { get; set; }

    /// <summary>Whether a film can be shown at once.</summary>
    public Func<bool>? isLoaded;

    /// <summary>Asks the network for a film. It is called again and again until one is there, and may come from any thread.</summary>
    public Action<AdInfoItem>? load;

    /// <summary>Shows the film, and tells on any thread whether it was seen to its end.</summary>
    public Action<AdInfoItem, string, Action<bool>>? show;

    /// <summary>Real seconds for which the player waits for a film.</summary>
    protected virtual double longestWait => 10;

    public override bool IsReady(AdInfoItem film) => show is not null;

    public override void Preload(AdInfoItem film) => load?.Invoke(film);

    public override void Show(AdInfoItem film, string context, Action<bool> onEnd)
    {
        ADManager.Instance.StartRoutine(Run());

        IEnumerator Run()
        {
            var waiting = LoadingManager.Instance.PushRequest(LoadingReason.LOAD_AD);
            if (isLoaded?.Invoke() == false) LoggerHelper.Info($"start load at = {Time.RealNow}");
            for (var end = Time.RealNow + longestWait; isLoaded?.Invoke() == false && Time.RealNow < end;)
            {
                load?.Invoke(film);
                yield return Wait.RealSeconds(pause);
            }
            LoadingManager.Instance.RemoveRequest(waiting);
            if (isLoaded?.Invoke() != false) show!(film, context, OnClosed);
            else
            {
                LoggerHelper.Error("Rewarded ad is not ready yet");
                onEnd(false);
            }
        }

        void OnClosed(bool rewardEarned)
        {
            if (rewardEarned) LoggerHelper.Info("HandleUserEarnedReward");
            LoggerHelper.Info("HandleRewardedAdClosed");
            onEnd(rewardEarned);
        }
    }
}
