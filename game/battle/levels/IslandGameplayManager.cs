namespace Varnhold.Skerrywar;

/// <summary>Owns the battle on an island and leads all who take part through it.</summary>
public sealed class IslandGameplayManager : Singleton<IslandGameplayManager>
{
    /// <summary>Is told when the battle scene wakes.</summary>
    public interface IAwake
    {
        void OnAwake(IslandGameplayManager manager);
    }

    /// <summary>Gets ready for a battle on an island.</summary>
    public interface ISetupIsland
    {
        void OnSetup(Island island);
    }

    /// <summary>Has work to spread over frames before a battle.</summary>
    public interface ISetupIslandCoroutine
    {
        IEnumerator OnSetup(Island island);
    }

    /// <summary>Puts away what a battle has left.</summary>
    public interface IWipeIsland
    {
        void OnWipe(Island island);
    }

    /// <summary>The player leaves an island.</summary>
    public interface ILeaveIsland
    {
        void OnLeave(Island island);
    }

    /// <summary>Puts away what only lasts as long as a campaign.</summary>
    public interface IExitCampaign
    {
        void OnExitCampaign(CampaignManager manager, Campaign campaign);
    }
}
