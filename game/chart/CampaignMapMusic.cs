namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The music over the chart tells how things stand: how far the player has come, how far ahead of the raiders he can sail, whether anybody
/// is left to fight, and that the last island is in reach.
/// </summary>
public sealed class CampaignMapMusic : Component
{
    /// <summary>How long a parameter takes from 0 to 1, in seconds.</summary>
    const float softness = 0.5f;

    const string enemyClose = "Mus/MapEnemyClose", ahead = "Mus/Ahead", mapMusic = "Mus/Campaignmap", late = "Mus/CampaignmapLate",
        sea = "Amb/Chart", lastWorld = "Mus/LastWorldCampaign", outOfMoves = "Mus/MenuOutOfMoves", gameOver = "Mus/GameOver";

    static readonly DebugChannelGroup debugChannel = new("CampaignMapMusic");

    // What the parameters are, by how many steps ahead of the raiders the player can sail

    public List<float> frontierNeutralLevels = [0.2f, 0.8f, 1], frontierCloseLevels = [1, 0.5f, 0],
        frontierDistanceLevels = [0, 0, 0, 0.5f, 1];

    /// <summary>What was told last; −1 for nothing yet.</summary>
    float lastIntensity = -1, lastProximity = -1, lastDistance = -1, lastProgress = -1;

    string? playing;

    protected override void OnEnable()
    {
        var campaign = CampaignManager.Instance.GetCampaign();
        if (campaign is { save.lostGame: true }) MournVoyage();
        if (campaign is not { save.gameOver: false }) return;
        foreach (var layer in (ReadOnlySpan<string>)[sea, late, enemyClose, ahead]) AudioEventWrapper.PostEvent(layer);
    }

    /// <summary>Plays after a lost voyage. A victory has brought its own music along.</summary>
    static void MournVoyage()
    {
        AudioEventWrapper.PostEvent("Mus/LevelLost", action: AudioAction.Stop);
        foreach (var layer in (ReadOnlySpan<string>)[sea, gameOver]) AudioEventWrapper.PostEvent(layer);
    }

    protected override void OnUpdate()
    {
        if (CampaignManager.Instance.GetCampaign() is { save.gameOver: false, levels.Count: > 0 } campaign) RefreshMusic(campaign);
    }

    protected override void OnDisable()
    {
        foreach (var music in (ReadOnlySpan<string>)[sea, mapMusic, late, enemyClose, ahead, lastWorld, outOfMoves, gameOver]) Stop(music);
        AudioEventWrapper.PostEvent("Mus/GameWin", action: AudioAction.Stop);    // it goes on from the last island of a voyage
        playing = null;
        lastIntensity = lastProximity = lastDistance = lastProgress = -1;
    }

    void RefreshMusic(Campaign campaign)
    {
        var (levels, frontier) = (campaign.levels, campaign.save.vikingFrontierPosition);
        var (lead, fewestSteps) = (0, int.MaxValue);
        foreach (var level in levels)
        {
            if (!level.isPlayable) continue;
            lead = Math.Max(lead, level.levelState.frontierDepth - frontier);
            fewestSteps = Math.Min(fewestSteps, level.levelState.stepsFromEnd);
        }
        var (isLast, hasHeroes) = (levels[^1] is { isPlayable: true, isWon: false }, campaign.save.AnyHeroFlagged);
        Play(isLast ? lastWorld : hasHeroes ? mapMusic : outOfMoves);
        var progress = 1 - fewestSteps / (float)Math.Max(1, (int)levels[0].levelState.stepsFromEnd);
        Tell(mapMusic, "Intensity", ref lastIntensity, hasHeroes && !isLast ? LevelFromList(frontierNeutralLevels, lead) : 0);
        Tell(enemyClose, "Proximity", ref lastProximity, isLast ? 0 : LevelFromList(frontierCloseLevels, lead));
        Tell(ahead, "Distance", ref lastDistance, isLast ? 0 : LevelFromList(frontierDistanceLevels, lead));
        Tell(late, "Progress", ref lastProgress, isLast ? 0 : progress);
    }

    void Play(string music)
    {
        if (playing == music) return;
        OnScreenDebug.Show(debugChannel, 0, 8, DebugVerbosity.Quiet, $"plays {music}");
        if (playing is not null) Stop(playing);
        AudioEventWrapper.PostEvent(music);
        playing = music;
    }

    static void Stop(string music) => AudioEventWrapper.PostEvent(music, action: AudioAction.Stop);

    static float LevelFromList(List<float> list, int index) => list.Count == 0 ? 0 : list[Math.Clamp(index, 0, list.Count - 1)];

    static void Tell(string music, string parameter, ref float last, float target)
    {
        var value = Math.Clamp(Maths.MoveTowards(last, target, Time.RealDelta / softness), 0, 1);
        if (value.Equals(last)) return;
        last = value;
        Sounds.SetParameter(music, parameter, value);
    }
}
