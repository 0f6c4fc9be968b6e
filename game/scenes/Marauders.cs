namespace Varnhold.Skerrywar;

/// <summary>Has small bands of raiders come ashore now and then, always some of another kind.</summary>
sealed class Marauders : Component, IslandGameplayManager.IAwake
{
    /// <summary>Seconds of peace at the beginning, and after each band.</summary>
    const float firstPeace = 10, peace = 14;

    /// <summary>Seconds between two who jump out of the surf, and how far out they do.</summary>
    const float jumpEvery = 0.25f, jumpLength = 0.7f, jumpDepth = 0.35f;

    /// <summary>Between the places at the shore that are looked at.</summary>
    const float shoreSpacing = 0.5f;

    /// <summary>Each about as much as one squad can deal with.</summary>
    static readonly (VikingType Kind, int Count)[][] bands =
    [
        [(VikingType.Sword, 5)],
        [(VikingType.Sword, 4), (VikingType.SwordShield, 2)],
        [(VikingType.AxeThrower, 4), (VikingType.Sword, 2)],
        [(VikingType.Tank, 1), (VikingType.Sword, 3)],
        [(VikingType.Archer, 4), (VikingType.SwordShield, 3)],
        [(VikingType.Beserker, 3), (VikingType.Sword, 3)],
        [(VikingType.Twohanded, 3), (VikingType.SwordShield, 2)],
        [(VikingType.TankArcher, 1), (VikingType.Sword, 5)],
    ];

    public void OnAwake(IslandGameplayManager manager) => manager.islandStateTree.playState.Activated += () => StartRoutine(Come(manager));

    IEnumerator Come(IslandGameplayManager manager)
    {
        if (manager.currentIsland.Target is not { } island) yield break;
        var playState = manager.islandStateTree.playState;
        island.raid.LastWaveLanded = false;
        var mustering = Workers.Run(static () => (Squads.Raiders(), Enum.GetValues<VikingType>().ToDictionary(static kind => kind, Raiders.Recruit)));
        yield return Wait.Seconds(firstPeace);
        while (!mustering.IsCompleted) yield return null;
        var (template, raiders) = mustering.Result;
        var shores = island.beaches.LandingSpots(shoreSpacing);
        for (var turn = 0; playState.IsActive && shores.Count > 0 && turn < 3; turn++)
        {
            var shore = shores[Chance.Main.Int(shores.Count)];
            var band = template.CreateSquad(shore.position, island.enemyFaction);
            foreach (var (kind, count) in bands[turn % bands.Length])
                for (var i = 0; i < count && playState.IsActive; i++)
                {
                    JumpAshore(band.CreateAgent(raiders[kind], shore.position), shore.seaDirection.Flatten().Normalised());
                    yield return Wait.Seconds(jumpEvery);
                }
            while (playState.IsActive && band.hasActiveAgents) yield return Wait.Seconds(1);
            yield return Wait.Seconds(peace);
            band.Object.Destroy();
        }
        island.raid.LastWaveLanded = true;
    }

    /// <summary>Out of the water, which he has waded through.</summary>
    static void JumpAshore(Agent raider, Vector3 outwards)
    {
        raider.SpawnAgent();
        raider.FaceDirection(-outwards);
        var surf = raider.worldPosition + outwards * jumpLength;
        raider.Transform.Position = surf - Vector3.UnitY * jumpDepth;
        raider.body.steppingState.Activate();
        PrefabManager.Instance.splash?.PlayAt(surf with { Y = WorldConstants.waterLevel }, Vector3.UnitY);
    }
}
