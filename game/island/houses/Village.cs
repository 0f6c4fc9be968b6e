namespace Varnhold.Skerrywar;

/// <summary>All houses of an island.</summary>
public sealed class Village : IslandComponent, IIslandProcessor, IIslandEnter, IIslandReset, IIslandWipe
{
    /// <summary>A house has come down.</summary>
    public event Action<House>? onHouseDone;
    public event Action? onVillageChanged;

    /// <summary>The houses, in the order of the saved <see cref="LevelState.houses"/>.</summary>
    public List<House> houses { get; private set; } = [];

    /// <summary>The houses that have not come down.</summary>
    public int housesLeft { get; private set; }

    /// <summary>How much of a house one torch sets on fire.</summary>
    public float torchDamage => island!.levelNode.difficultySettings.torchDamage;

    /// <summary>How many torches a second fly at one house, by the number of arsonists there.</summary>
    public Curve timerPerArsonist => island!.levelNode.difficultySettings.timerPerArsonist;

    public IEnumerator<GenInfo> OnIslandProcess(Island island, SavedWave wave)
    {
        houses = island.moduleContainer.AllBelow<House>();
        housesLeft = houses.Count;
        foreach (var house in houses)
        {
            house.Transform.Position += island.voxelSpace.GetSmoothingOffset(house.Transform.Position);
            house.Object.SetParent(Object);
            if (!house.HasNavigationVertexInside(island.navigationMesh)) yield return new("House broken", GenInfo.InterruptMode.broken);
        }
        foreach (var house in houses)
        {
            house.Build(island.navigationMesh, this);
            yield return new("Building house");
        }
        // An island without houses is of no use: a battle for it would be lost at once.
        yield return houses.Count > 0 ? new("Building village") : new("No houses", GenInfo.InterruptMode.broken);
    }

    public IEnumerator<GenInfo> OnIslandEnter(Island island)
    {
        foreach (var house in houses) house.SetWind(island.wind.windDirection);
        return OnIslandReset(island);
    }

    public IEnumerator<GenInfo> OnIslandReset(Island island)
    {
        ApplyHouseStates(island);
        yield return new("Reapply House States");
    }

    public IEnumerator<GenInfo> OnIslandWipe(Island island)
    {
        foreach (var house in houses) house.Reset();
        housesLeft = houses.Count;
        yield return new("Villge reset");
    }

    /// <summary>
    /// On a voyage, houses that were plundered or saved in an earlier battle hold no coins any more. Those of a chapter pay in each battle.
    /// </summary>
    void ApplyHouseStates(Island island)
    {
        housesLeft = houses.Count;
        var (states, isChapter) = (island.levelNode.levelState.houses, island.levelNode.campaign!.isChapter);
        for (var i = 0; i < houses.Count; i++) houses[i].coins = isChapter ? states[i].value : states[i].availableCoins;
    }

    public void HouseDone(House house)
    {
        onHouseDone?.Invoke(house);
        onVillageChanged?.Invoke();
        housesLeft--;
    }

    public float DistanceToNearestHouse(NavPos place)
    {
        var nearest = float.MaxValue;
        foreach (var house in houses) nearest = Math.Min(nearest, house.distanceField.SampleDistance(place));
        return nearest;
    }
}
