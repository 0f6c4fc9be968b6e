namespace Varnhold.Skerrywar;

/// <summary>
/// Lets one hear how a battle stands: drums while raiders are ashore, more of them for a giant, and relief when nobody is left and no sail
/// is in sight.
/// </summary>
/// <remarks>Stands below the state for the battle.</remarks>
public sealed class RaidMusic : Component, IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland,
    IslandGameplayManager.IWipeIsland
{
    /// <summary>As many raiders as make the drums as loud as they get.</summary>
    const float fullCrowd = 14;

    /// <summary>Seconds without a raider after which a fight is over. Some wait on their ship until others have leapt.</summary>
    const float calm = 2;

    const string drums = "Mus/Ashore", giantDrums = "Mus/WhileFighting";

    /// <summary>What is played after a fight, one after the other.</summary>
    static readonly string[] reliefs = ["Mus/Relief", "Mus/Relief/Evening", "Mus/Relief/Shore"];

    readonly WeakRef<Island> island = new();
    double lastAshore;
    int fights = reliefs.Length - 1;

    string relief => reliefs[fights % reliefs.Length];

    public void OnAwake(IslandGameplayManager manager) => manager.endOfLevel.LevelEnded += (_, _) => Enabled = false;

    public void OnSetup(Island island) => (this.island.Target, lastAshore, Enabled) = (island, double.MinValue, true);

    public void OnWipe(Island island) => this.island.Target = null;

    protected override void OnUpdate()
    {
        if (island.Target is not { } present) return;
        var (ashore, hasGiant) = (0, false);
        foreach (var raider in present.enemyFaction.agents)
        {
            if (!raider.alive.isActive) continue;
            if (raider.navPos.hasIsland) ashore++;
            hasGiant |= raider.Get<VikingAgent>() is { kind: VikingType.Tank };
        }
        if (ashore > 0) lastAshore = Time.Now;
        var (isFight, isLull) = (Time.Now - lastAshore < calm, IsLull(present.raid));
        if (isLull && !isFight && Sounds.IsPlaying(drums))
        {
            fights++;
            AudioEventWrapper.PostEvent(relief);
        }
        if (!isLull) SetPlaying(relief, false);
        SetPlaying(giantDrums, hasGiant);
        SetPlaying(drums, isFight);
        Sounds.SetParameter(drums, "Ashore", Math.Min(1, ashore / fullCrowd));
    }

    /// <summary>Whether no ship is under way, but more will come.</summary>
    static bool IsLull(Raid raid) =>
        raid.waves is [.., { hasStarted: false }] waves && waves.TrueForAll(static wave => wave.hasStarted == wave.hasEnded);

    static void SetPlaying(string music, bool on)
    {
        if (Sounds.IsPlaying(music) != on) AudioEventWrapper.PostEvent(music, action: on ? AudioAction.Play : AudioAction.Stop);
    }

    /// <summary>Ends it all. Whatever ends the battle has music of its own.</summary>
    protected override void OnDisable()
    {
        foreach (var music in (ReadOnlySpan<string>)[drums, giantDrums, relief]) SetPlaying(music, false);
    }
}
