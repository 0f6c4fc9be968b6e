namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>Puts tokens on a board, moves them and takes them away.</summary>
/// <remarks>There is always an empty wave at the end, for the next ships. No plan and no file has it.</remarks>
static class RaidTable
{
    /// <summary>Distance between two waves on the board.</summary>
    public const float pitch = 10;

    public static RaidPlanningBoard Build(RaidSketch sketch)
    {
        var board = new RaidPlanningBoard();
        _ = new SceneObject("Board") { board, new RaidSquadDef { squad = Squads.Raiders() } };
        foreach (var ships in sketch.waves)
        {
            var wave = AddWave(board);
            foreach (var ship in ships)
            {
                var token = AddShip(wave, new(ship.place, 0, 0));
                token.delay = ship.delay;
                foreach (var (kind, count) in ship.raiders) Add(token, kind, count);
            }
        }
        Tidy(board);
        return board;
    }

    static RaidWaveToken AddWave(RaidPlanningBoard board)
    {
        var wave = new RaidWaveToken();
        board.Object.Add(new SceneObject("Wave") { wave });
        wave.Transform.LocalPosition = new((board.Object.Children.Count - 1) * pitch, 0, 0);
        return wave;
    }

    public static RaidShipToken AddShip(RaidWaveToken wave, Vector3 place)
    {
        var ship = new RaidShipToken();
        wave.Object.Add(new SceneObject("Ship") { ship, new RaidShipList { ships = [Longships.all[0]] } });
        ship.Transform.LocalPosition = place;
        return ship;
    }

    /// <summary>Brings more raiders of a kind aboard, or takes some off. The ship is as large as they need it.</summary>
    public static void Add(RaidShipToken ship, VikingType kind, int count)
    {
        var agent = Raiders.references[kind][0].viking.Get<Agent>()!;
        if (ship.agentTokens.Find(load => load.agent == agent) is { } aboard) aboard.count += count;
        else ship.Object.Add(new RaidAgentToken { agent = agent, count = count });
        foreach (var load in ship.agentTokens.FindAll(static load => load.count <= 0)) load.Destroy();
        var needed = ship.agentTokens.Sum(static load => load.agent!.Area * load.count);
        ship.Get<RaidShipList>()!.ships = [Longships.all.FirstOrDefault(hull => hull.DeckCapacity >= needed) ?? Longships.all[^1]];
        ship.Validate();
    }

    /// <summary>Puts the waves in the order in which they lie, without gaps, and an empty one at the end.</summary>
    public static void Tidy(RaidPlanningBoard board)
    {
        var waves = board.AllBelow<RaidWaveToken>(inactive: true).OrderBy(static wave => wave.Transform.LocalPosition.X).ToList();
        foreach (var wave in waves.FindAll(static wave => wave.shipTokens.Count == 0))
        {
            wave.Object.Destroy();
            waves.Remove(wave);
        }
        for (var i = 0; i < waves.Count; i++)
        {
            waves[i].Object.SiblingIndex = i;
            waves[i].Transform.LocalPosition = new(i * pitch, 0, 0);
            waves[i].Validate();
        }
        AddWave(board);
    }

    /// <summary>Puts a ship where it was dropped. Beside all waves it is gone.</summary>
    public static void Drop(RaidPlanningBoard board, RaidShipToken ship, Vector3 place)
    {
        if (board.AllBelow<RaidToken>(inactive: true).Find(token => token.CanHold(ship) && token.Contains(place)) is { } wave)
        {
            ship.Object.SetParent(wave.Object);
            ship.Transform.LocalPosition = place - wave.Transform.Position;
            ship.delay = ship.delay;    // whole seconds
            ship.Validate();
        }
        else ship.Object.Destroy();
        Tidy(board);
    }

    public static RaidWaveToken? WaveAt(RaidPlanningBoard board, Vector3 place) =>
        board.AllBelow<RaidWaveToken>(inactive: true).Find(wave => wave.Contains(place));
}
