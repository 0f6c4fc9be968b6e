namespace Varnhold.Skerrywar.UI;

/// <summary>One ship for each wave of a raid: waves that are over have paled, the one under way stands out.</summary>
public sealed class ShipTally : Component, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    const float side = 44, gap = 18, padding = 10, over = 0.28f, largeScale = 1.35f;

    readonly WeakRef<Raid> raid = new();
    int shownWave, shownCount;

    public static SceneObject Build(float height) => new("Ships", new RectTransform { SizeDelta = new(0, height) })
    {
        new ShipTally(), new RowLayout { Spacing = gap, Padding = new(padding, 0, padding, 0), Alignment = new(0, 0.5f) },
        new SizeFitter { FitsHeight = false },
    };

    public void OnSetup(Island island)
    {
        raid.Target = island.raid;
        shownWave = int.MinValue;
        Refresh(island.raid);
    }

    public void OnWipe(Island island) => raid.Target = null;

    protected override void OnUpdate()
    {
        if (raid.Target is not { } current) return;
        if (current.LatestStartedWaveIndex != shownWave || current.waves.Count != shownCount) Refresh(current);
    }

    /// <summary>Many ships stand closer together where the island's title would else be too wide, but none before another.</summary>
    protected override void OnLateUpdate()
    {
        if (shownCount < 2) return;
        var title = GetAbove<IslandTitle>()!;
        var spare = title.room - (title.sign.Size.X - ((RectTransform)Transform).Size.X) - 2 * padding - side;
        Get<RowLayout>()!.Spacing = Math.Clamp(MathF.Floor(spare / (shownCount - 1)) - side, 0, gap);
    }

    void Refresh(Raid raid)
    {
        (shownWave, shownCount) = (raid.LatestStartedWaveIndex, raid.waves.Count);
        var ships = Object.Children;
        while (ships.Count < shownCount) Object.Add(Marks.Icon(new RectTransform { SizeDelta = new(side) }, "ship-raiders"));
        for (var i = 0; i < ships.Count; i++)
        {
            ships[i].Active = i < shownCount;
            ships[i].Get<Image>()!.Colour = Colour.White.WithAlpha(i < shownWave ? over : 1);
            ships[i].Transform.LocalScale = new(i == shownWave ? largeScale : 1);
        }
    }
}
