namespace Varnhold.Skerrywar;

/// <summary>
/// A template of an effect that is seen for a moment, such as a splash or a hit. It has one copy, which moves to wherever it is played
/// next.
/// </summary>
public class ReusableEffect : Component
{
    /// <summary>A part of an effect that wants to know on which ground it is played.</summary>
    public interface INavPosEffect
    {
        void PlayAt(NavPos place);
    }

    /// <summary>A part of an effect that wants to know where it is played.</summary>
    public interface ITransformEffect
    {
        void PlayAt(Vector3 position, Quaternion rotation, Vector3 scale);
    }

    /// <summary>Starts the visible parts of the effect.</summary>
    public BoundEvent onPlay = new();

    ReusableEffect? instance;
    List<INavPosEffect> navPosListeners = [];
    List<ITransformEffect> transformListeners = [];

    public ReusableEffect PlayAt(Vector3 position) => PlayAt(position, Vector3.UnitZ);

    /// <param name="direction">The effect points this way, and is turned about it by chance.</param>
    public ReusableEffect PlayAt(Vector3 position, Vector3 direction) =>
        PlayAt(position, Maths.LookRotation(direction, Chance.Main.InUnitSphere()), Vector3.One);

    public ReusableEffect PlayAt(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var played = GetInstance();
        played.Play(position, rotation, scale);
        return played;
    }

    /// <summary>Plays the effect on the ground, where it may leave a mark.</summary>
    public ReusableEffect PlayAt(NavPos place, Quaternion rotation, Vector3 scale)
    {
        var played = PlayAt(place.worldPosition, rotation, scale);
        foreach (var listener in played.navPosListeners) listener.PlayAt(place);
        return played;
    }

    void Play(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        Transform.SetPose(position, rotation);
        Transform.LocalScale = scale;
        onPlay.Invoke();
        foreach (var listener in transformListeners) listener.PlayAt(position, rotation, scale);
    }

    /// <summary>The effect's copy, made now if there is none yet.</summary>
    /// <param name="parent">The object below which a new copy hangs; the battle's scene if not given.</param>
    public ReusableEffect GetInstance(SceneObject? parent = null)
    {
        if (instance.Alive() is { } known) return known;
        instance = this.Clone(parent
            ?? ExtraSceneManagement.FindInScene<IslandGameplayManager>(IslandGameplayManager.sceneName)?.Object);
        instance.Prepare();
        return instance;
    }

    void Prepare()
    {
        navPosListeners = AllBelow<INavPosEffect>(inactive: true);
        transformListeners = AllBelow<ITransformEffect>(inactive: true);
        foreach (var particles in AllBelow<ParticleEffect>()) (particles.Loops, particles.PlaysOnWake) = (false, false);
    }

    /// <summary>Blackens the ground around the effect. For <see cref="onPlay"/>.</summary>
    /// <param name="radius">Width of the black square; half of it lies on each side.</param>
    public void PaintSoot(float radius)
    {
        if (IslandGameplayManager.Instance?.currentIsland.Target is { } island)
            island.painter.Paint(new(Transform.Position, new(radius / 2)), Painter.sootColor);
    }
}
