namespace Varnhold.Skerrywar.RaidGeneration;

/// <summary>Ships that land side by side. Their raiders form one squad.</summary>
public sealed class ShipGroup : Component
{
    /// <summary>When the group comes within its wave, 0 to 1.</summary>
    public float launchOffset;

    public Wave? wave;
    public List<Landing> landings = [];

    Squad? raiderSquad;

    /// <summary>When the group starts, in seconds on the raid's clock.</summary>
    public float startTime => wave!.startTime + launchOffset * wave.groupSpread;

    public int bountyWeight => landings.Sum(static landing => landing.bountyWeight);

    public bool anyPlaced => landings.Exists(static landing => landing.placed);

    /// <summary>The middle of the group's landing places; the middle of the world while it has none.</summary>
    public Vector3 centre
    {
        get
        {
            var (sum, count) = (Vector3.Zero, 0);
            foreach (var landing in landings)
                if (landing.placed) (sum, count) = (sum + landing.position, count + 1);
            return count > 0 ? sum / count : sum;
        }
    }

    public float coinsPerBountyUnit => wave!.raid!.coinsPerBountyUnit;

    public void AddLanding(Landing landing)
    {
        landing.shipGroup.Alive()?.landings.Remove(landing);
        landings.Add(landing);
        landing.shipGroup = this;
        landing.Object.SetParent(Object);
    }

    /// <summary>Adds another group like this one to the same wave.</summary>
    public ShipGroup Duplicate()
    {
        var copy = this.Clone(Object.Parent);
        wave!.AddShipGroup(copy);
        return copy;
    }

    public Landing RandomLanding() => landings[Chance.Main.Int(landings.Count)];

    /// <summary>The squad of the group's raiders, which exists from the first raider on.</summary>
    public Squad RaiderSquad(Island island) =>
        raiderSquad.Alive() ?? (raiderSquad = PrefabManager.Instance.vikingSquad.CreateSquad(island.enemyFaction));

    public void Reset() => raiderSquad = null;

    protected override void OnDestroy()
    {
        wave = null;
        landings = [];
        raiderSquad = null;
    }
}
