namespace Varnhold.Skerrywar;

/// <summary>Lets one hear how a battle stands: drums while raiders are ashore, and relief when the last of them is gone.</summary>
/// <remarks>Stands below the state for the battle.</remarks>
public sealed class RaidMusic : Component, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    /// <summary>As many raiders as make the drums as loud as they get.</summary>
    const float fullCrowd = 14;

    /// <summary>The drums are told of nothing smaller.</summary>
    const float step = 0.04f;

    const string drums = "Mus/Ashore", relief = "Mus/Relief";

    readonly WeakRef<Island> island = new();
    bool isDrumming;
    float told;

    public void OnSetup(Island island) => this.island.Target = island;

    public void OnWipe(Island island) => this.island.Target = null;

    protected override void OnUpdate()
    {
        var ashore = 0;
        if (island.Target is { } present)
            foreach (var raider in present.enemyFaction.agents)
                if (raider.navPos.hasIsland && raider.alive.isActive) ashore++;
        if (ashore > 0 != isDrumming)
        {
            if (isDrumming) AudioEventWrapper.PostEvent(relief);
            Drum(!isDrumming);
        }
        var loudness = Math.Min(1, ashore / fullCrowd);
        if (!isDrumming || Math.Abs(loudness - told) < step) return;
        told = loudness;
        Sounds.SetParameter(drums, "Ashore", loudness);
    }

    void Drum(bool on)
    {
        isDrumming = on;
        told = -1;
        AudioEventWrapper.PostEvent(drums, action: on ? AudioAction.Play : AudioAction.Stop);
    }

    /// <summary>Ends the drums. Whatever ends the battle has music of its own.</summary>
    protected override void OnDisable()
    {
        if (isDrumming) Drum(false);
    }
}
