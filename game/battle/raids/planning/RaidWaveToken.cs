namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>A wave on the board. Its ships lie on it.</summary>
public sealed class RaidWaveToken : RaidToken
{
    /// <summary>Ships with a greater gap than this between them land on their own.</summary>
    const float groupGap = 0.5f;

    /// <summary>Size of the cells on which waves lie.</summary>
    const float cell = 10;

    public override Box bounds => new(new(0, 0, 3), new(4, 0, 3));

    public override int depth => 1;

    public override int unitCount => shipTokens.Sum(static ship => ship.unitCount);

    public override int agentCount => shipTokens.Sum(static ship => ship.agentCount);

    public List<RaidShipToken> shipTokens => AllBelow<RaidShipToken>(inactive: true);

    /// <summary>Groups of ships that lie side by side, from left to right.</summary>
    public List<List<RaidShipToken>> ShipGroups()
    {
        var groups = new List<List<RaidShipToken>>();
        var edge = float.NegativeInfinity;
        foreach (var ship in shipTokens.OrderBy(static ship => ship.Transform.LocalPosition.X))
        {
            var x = ship.Transform.LocalPosition.X;
            if (x - ship.hullRadius - edge > groupGap) groups.Add([]);
            groups[^1].Add(ship);
            edge = x + ship.hullRadius;
        }
        return groups;
    }

    /// <summary>The wave as a plan. Each group goes from its middle outwards.</summary>
    public WaveDef ToWave() => new()
    {
        shipGroups = ShipGroups().ConvertAll(static group =>
        {
            var middle = group.Average(static ship => ship.Transform.LocalPosition.X);
            var outwards = group.OrderBy(ship => Math.Abs(ship.Transform.LocalPosition.X - middle));
            return new ShipGroupDef { ships = [.. outwards.Select(static ship => ship.ToShip())] };
        }),
    };

    public override void Validate()
    {
        Transform.LocalPosition = Transform.LocalPosition with { Y = 0 };
        var at = Transform.Position / cell;
        Transform.Position = new Vector3(Maths.Round(at.X), Maths.Round(at.Y), Maths.Round(at.Z)) * cell;
        Object.Name = $"Wave {unitCount}";
    }
}
