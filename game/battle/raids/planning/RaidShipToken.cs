using System.Globalization;

namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>A ship on the board. Its raiders stand on the same object.</summary>
public sealed class RaidShipToken : RaidToken
{
    /// <summary>How much later a ship comes that lies a unit further out on the board.</summary>
    public const float secondsPerUnit = 4;

    const float rim = 0.1f;

    // Size of a ship without a name
    const float usualRadius = 0.3f, usualLength = 0.7f;

    public override Box bounds => new(default, new(hullRadius + rim, 0, hullLength / 2 + rim));

    public override int depth => 2;

    public override int unitCount => agentTokens.Sum(static load => load.raidCost * load.count);

    public override int agentCount => agentTokens.Sum(static load => load.count);

    public override RaidToken? parentToken => GetAbove<RaidWaveToken>();

    public List<RaidAgentToken> agentTokens => [.. Object.Components.OfType<RaidAgentToken>()];

    public Longship? shipPrefab => GetAbove<RaidShipList>()?.ships.FirstOrDefault();

    public float hullRadius => shipPrefab.Alive()?.Radius ?? usualRadius;

    public float hullLength => shipPrefab.Alive()?.Length ?? usualLength;

    /// <summary>Seconds by which the ship comes later than the first, without fractions.</summary>
    public int delay
    {
        get => Maths.Round(Transform.LocalPosition.Z * secondsPerUnit);
        set => Transform.LocalPosition = Transform.LocalPosition with { Z = Math.Max(value, 0) / secondsPerUnit };
    }

    public ShipDef ToShip() =>
        new() { delayTime = delay, shipPrefab = shipPrefab, load = agentTokens.ConvertAll(static load => load.ToLoad()) };

    public override void Validate()
    {
        Transform.LocalPosition = Transform.LocalPosition with { Y = 0 };
        var loads = agentTokens.ConvertAll(static load => $"{load.count} {load.agentName}");
        Object.Name = string.Create(CultureInfo.InvariantCulture,
            $"{shipPrefab.Alive()?.Name ?? "No Ship"}, {delay} s, {(loads.Count > 0 ? string.Join(", ", loads) : "EMPTY")}");
        parentToken?.Validate();
    }
}
