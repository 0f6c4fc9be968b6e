using Proto;

namespace Varnhold.Skerrywar;

/// <summary>Sends the player's strongest heroes into each battle. It stands on the state in which heroes are chosen.</summary>
public sealed class FirstHeroes : Component, IslandGameplayManager.IAwake
{
    const int mostHeroes = 4;

    IslandGameplayManager manager = null!;

    public void OnAwake(IslandGameplayManager manager) => this.manager = manager;

    protected override void OnEnable()
    {
        if (manager.currentIsland.Target is { levelNode.campaign.save.isVoyage: false }) StartRoutine(Send());
    }

    /// <summary>
    /// Asks the server for a battle. If there is no answer the player may try again; if it refuses, he is told why. Otherwise he leaves.
    /// </summary>
    IEnumerator Send()
    {
        while (DataManager.Player is null) yield return null;
        while (true)
        {
            var level = manager.currentIsland.Target!.levelNode.levelState;
            manager.RequestBattleStart(level.StoryID, [.. DataManager.Player.GetHarbingersSorted().Take(mostHeroes)]);
            while (manager.battleState == IslandGameplayManager.BattleState.REQUESTING) yield return null;
            if (LoginHub.ShowMessageBox is not { } show)
            {
                yield return Wait.RealSeconds(3);
                continue;
            }
            var reason = manager.startRefusal is { } refusal ? ErrorCodeInfo.Instance.Find(refusal.Code)?.Key : null;
            var answer = new Answer<LoginHub.MessageBoxResult>();
            show(LocalizationHelpers.Translate(reason ?? "Error/TIPS/Network"),
                reason is null ? LoginHub.MessageBoxLayout.Left_Right : LoginHub.MessageBoxLayout.OK_Only, answer.Give);
            yield return answer;
            if (reason is null && answer.value == LoginHub.MessageBoxResult.OK) continue;
            while (manager.levelLeaver.isBusy) yield return null;    // the fog may still open after a new beginning
            manager.levelLeaver.QuitToMap();
            yield break;
        }
    }
}
