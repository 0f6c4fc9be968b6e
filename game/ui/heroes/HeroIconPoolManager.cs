namespace Varnhold.Skerrywar.UI;

/// <summary>Lends portraits of heroes to whatever shows many of them.</summary>
public sealed class HeroIconPoolManager : Singleton<HeroIconPoolManager>, IGameSetup
{
    /// <summary>Size of a portrait on the banner of the chosen squad.</summary>
    const float usualSize = 248;

    public ElementPool<HeroIconPoolItem> pool { get; private set; } = null!;

    /// <summary>Holds the portraits that nobody needs now.</summary>
    SceneObject? spawnNode;

    HeroIconPoolItem template = null!;

    public static SceneObject Build()
    {
        var item = HeroIconPoolItem.Build(Place.InMiddle(usualSize, usualSize));
        item.Name = nameof(HeroIconPoolItem);
        var waiting = new SceneObject("SpawnNode", Place.All()) { Active = false };
        return new("Hero icons", Place.All()) { new HeroIconPoolManager(), item, waiting };
    }

    public void OnGameAwake()
    {
        template = Object.Child(nameof(HeroIconPoolItem))?.Get<HeroIconPoolItem>()
            ?? throw new InvalidOperationException($"{Object.Path} has no {nameof(HeroIconPoolItem)} to copy");
        spawnNode = Object.Child("SpawnNode");
        pool = new(template, spawnNode);
    }

    /// <summary>Lends a portrait. The caller hangs it in its place and then sets it up.</summary>
    public HeroIconPoolItem GetIcon() => pool.Get();

    public void ReturnAll(List<HeroIconPoolItem>? icons)
    {
        if (icons is null) return;
        foreach (var icon in icons)
            if (icon.IsAlive()) pool.Return(icon);
    }
}
