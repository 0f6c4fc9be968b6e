namespace Varnhold.Skerrywar.UI;

/// <summary>The faces over the squads on the island.</summary>
public sealed class BattleHudIconManager : Component, IslandUIManager.IAwake, IslandGameplayManager.IWipeIsland
{
    /// <summary>How high above its squad a face stands, at its drawn size.</summary>
    public const int IconOffsetFactor = 100;

    const float smallest = 0.9f, largest = 1.35f, growth = 1.5f;

    /// <summary>Room around a face at its drawn size: with the number that hangs on it, and beside a flag.</summary>
    const float room = 112, roomBesideFlag = 84;

    /// <summary>How fast faces make room for one another, a second, and how often they are moved apart until all have it.</summary>
    const float pace = 7;

    const int rounds = 12;

    public BattleHudIconCell heroVitalityIconCell = null!;

    readonly ElementPool<BattleHudIconCell> cellPool = new();

    /// <summary>Size of all faces: the nearer the view, the larger.</summary>
    float iconScale = 1;

    /// <summary>Where people are seen, in the coordinates of the faces.</summary>
    readonly List<Vector2> crowd = [];

    public static SceneObject Build()
    {
        var cell = BattleHudIconCell.Build();
        return new("Faces", Place.All()) { new BattleHudIconManager { heroVitalityIconCell = cell.Get<BattleHudIconCell>()! }, cell };
    }

    public void OnAwake(IslandUIManager manager)
    {
        cellPool.Init(heroVitalityIconCell);
        manager.GameplayManager.squadSpawner.onSquadSpawned += AddCell;
        manager.GameplayManager.squadSelector.signAt = SquadWithFaceAt;
        manager.GameplayManager.GetBelow<BattleShowInfoUI>(inactive: true)!.zoomChanged += OnViewSliderChanged;
    }

    public void OnWipe(Island island) => cellPool.ReturnAll();

    public void AddCell(EnglishSquad squad)
    {
        var cell = cellPool.Get();
        cell.Setup(squad);
        Resize(cell);
    }

    EnglishSquad? SquadWithFaceAt(Vector2 screenPoint)
    {
        foreach (var cell in cellPool.inUse)
            if (cell is { IsSeen: true, squad.CanTakeOrders: true } && cell.IsAt(screenPoint)) return cell.squad;
        return null;
    }

    public BattleHudIconCell? FaceOf(EnglishSquad squad) => cellPool.inUse.Find(cell => cell.squad == squad);

    public void OnViewSliderChanged(float nearness)
    {
        iconScale = Math.Clamp(nearness * growth, smallest, largest);
        foreach (var cell in cellPool.inUse) Resize(cell);
    }

    void Resize(BattleHudIconCell cell)
    {
        cell.Transform.LocalScale = new(iconScale);
        cell.SetOffsetY(iconScale * IconOffsetFactor);
    }

    /// <summary>Places the faces over their squads. Where squads stand close together, their faces move apart.</summary>
    protected override void OnLateUpdate()
    {
        var cells = cellPool.inUse;
        foreach (var cell in cells) cell.Follow();
        FindCrowd();
        foreach (var cell in cells) cell.KeepOffPeople(crowd);
        for (var round = 0; round < rounds; round++)
        {
            for (var i = 0; i < cells.Count; i++)
            {
                for (var j = 0; j < i; j++) MoveApart(cells[i], cells[j]);
                foreach (var other in cells) KeepOff(cells[i], other.flagArea);
            }
            foreach (var cell in cells) cell.KeepBelowTopRow();
        }
        var part = 1 - MathF.Exp(-pace * Time.RealDelta);
        foreach (var cell in cells) cell.Arrive(part);
    }

    void FindCrowd()
    {
        const float waist = 0.17f;
        crowd.Clear();
        if (cellPool.inUse is not [var any, ..] || IslandGameplayManager.Instance.currentIsland.Target is not { } island) return;
        var place = (RectTransform)any.Transform;
        foreach (var faction in (ReadOnlySpan<Faction>)[island.playerFaction, island.enemyFaction])
            foreach (var person in faction.agents)
                if (person is { navPos.hasIsland: true, alive.isActive: true })
                    crowd.Add(place.PlaceOver(person.worldPosition + new Vector3(0, waist, 0), default));
    }

    static void MoveApart(BattleHudIconCell one, BattleHudIconCell other)
    {
        if (!one.IsSeen || !other.IsSeen) return;
        var way = one.wantedPlace + one.ToMiddle - other.wantedPlace - other.ToMiddle;
        way.X = way.X > 0 ? Math.Max(way.X - other.reach * other.Scale, 0) : Math.Min(way.X + one.reach * one.Scale, 0);
        var (distance, needed) = (way.Length(), room * (one.Scale + other.Scale) / 2);
        if (distance >= needed) return;
        var push = (distance > 1 ? way / distance : Vector2.UnitX) * (needed - distance) / 2;
        one.wantedPlace += push;
        other.wantedPlace -= push;
    }

    /// <summary>Moves a face off a flag, to the side where that is nearest.</summary>
    static void KeepOff(BattleHudIconCell face, Rect flag)
    {
        if (!face.IsSeen || flag.Width <= 0) return;
        var radius = roomBesideFlag / 2 * face.Scale;
        var middle = face.wantedPlace + face.ToMiddle;
        var nearest = Vector2.Clamp(middle, flag.Min, flag.Max);
        if (Vector2.DistanceSquared(middle, nearest) >= radius * radius) return;
        float left = flag.X - radius - middle.X, right = flag.Max.X + radius - middle.X, up = flag.Max.Y + radius - middle.Y;
        var aside = -left < right ? left : right;
        face.wantedPlace += Math.Abs(aside) < up ? new(aside, 0) : new Vector2(0, up);
    }
}
