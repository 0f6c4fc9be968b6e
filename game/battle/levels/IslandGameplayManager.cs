namespace Varnhold.Skerrywar;

/// <summary>Owns the battle on an island and leads all who take part through it.</summary>
public sealed class IslandGameplayManager : Singleton<IslandGameplayManager>
{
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

    /// <summary>Puts away what only lasts as long as a campaign.</summary>
    public interface IExitCampaign
    {
        void OnExitCampaign(CampaignManager manager, Campaign campaign);
    }
}
