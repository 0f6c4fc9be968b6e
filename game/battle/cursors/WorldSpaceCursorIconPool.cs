namespace Varnhold.Skerrywar;

/// <summary>Keeps the marks that show where a gamepad points.</summary>
public sealed class WorldSpaceCursorIconPool : Component, IslandGameplayManager.IAwake, IslandGameplayManager.IWipeIsland
{
    const int size = 8;

    readonly ElementPool<WorldSpaceCursorIcon> pool = new();
    readonly WeakRef<EnglishSquad> lastSquad = new();
    WorldSpaceCursorIcon? lastIcon;

    public void OnAwake(IslandGameplayManager manager)
    {
        pool.Init(AllBelow<WorldSpaceCursorIcon>(inactive: true), Object);
        pool.Reserve(size);
    }

    public void OnWipe(Island island)
    {
        pool.ReturnAll();
        lastIcon = null;
        lastSquad.Target = null;
    }

    /// <summary>The squad's mark. It is the same as before if the squad's cursor was only off for a moment.</summary>
    public WorldSpaceCursorIcon GetIconFor(EnglishSquad squad)
    {
        if (lastIcon is { WasHiddenThisFrame: true } && lastSquad.Target == squad) lastIcon.Revive();
        else lastIcon = pool.Get();
        lastSquad.Target = squad;
        return lastIcon;
    }
}
