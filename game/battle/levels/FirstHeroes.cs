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

    /// <summary>Asks the server for a battle. If it refuses, the player is asked to try again until it agrees.</summary>
    IEnumerator Send()
    {
        while (DataManager.Player is null) yield return null;
        while (true)
        {
            var level = manager.currentIsland.Target!.levelNode.levelState;
            manager.RequestBattleStart(level.StoryID, [.. DataManager.Player.GetHarbingersSorted().Take(mostHeroes)]);
            while (manager.battleState == IslandGameplayManager.BattleState.REQUESTING) yield return null;
            var answer = new Answer<LoginHub.MessageBoxResult>();
            if (LoginHub.ShowMessageBox is not { } show) yield return Wait.RealSeconds(3);
            else
            {
                show(LocalizationHelpers.Translate("Error/TIPS/Network"), LoginHub.MessageBoxLayout.OK_Only, answer.Give);
                yield return answer;
            }
        }
    }
}
