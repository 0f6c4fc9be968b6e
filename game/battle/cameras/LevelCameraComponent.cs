namespace Varnhold.Skerrywar;

/// <summary>Moves the camera rig on its object in one way.</summary>
public abstract class LevelCameraComponent : Component,
    IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    /// <summary>A longer frame slows the motion down instead of making it jump.</summary>
    const float longestDelta = 0.05f;

    /// <summary>Whether the motion goes on while the battle is paused.</summary>
    public bool ignorePause;

    /// <summary>How much slow motion slows the motion: 0 keeps to real time, 1 to game time.</summary>
    public float timeScaleEffect;

    readonly WeakRef<Island> islandRef = new();
    LevelPauser levelPauser = null!;

    protected ICameraRig camera { get; private set; } = null!;

    protected Island? CurrentIsland => islandRef.Target;

    protected float DeltaTime => Math.Min(longestDelta, Maths.Lerp(Time.RealDelta, Time.Delta, timeScaleEffect));

    public void OnAwake(IslandGameplayManager manager)
    {
        camera = Get<ICameraRig>()!;
        levelPauser = manager.levelPauser;
    }

    public void OnSetup(Island island)
    {
        islandRef.Target = island;
        OnIslandSetup();
    }

    public void OnWipe(Island island) => islandRef.Target = null;

    protected virtual void OnIslandSetup() { }

    /// <summary>Moves the camera on by one frame.</summary>
    protected virtual void Tick() { }

    protected sealed override void OnUpdate()
    {
        if ((ignorePause || !levelPauser.paused) && camera.HasPicture) Tick();
    }
}
