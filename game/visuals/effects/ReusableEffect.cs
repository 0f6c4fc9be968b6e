namespace Varnhold.Skerrywar;

/// <summary>A template of something seen for a moment: a splash, a hit. It has one copy, which moves to wherever it is played next.</summary>
public class ReusableEffect : Component
{
    /// <summary>Starts what is seen.</summary>
    public BoundEvent onPlay = new();

    ReusableEffect? instance;

    /// <param name="direction">It is turned about it by chance.</param>
    public ReusableEffect PlayAt(Vector3 position, Vector3 direction)
    {
        var played = instance.Alive() ?? (instance = this.Clone(Scenes.First<IslandGameplayManager>()?.Object));
        played.Transform.SetPose(position, Maths.LookRotation(direction, Chance.Main.InUnitSphere()));
        played.onPlay.Invoke();
        return played;
    }
}
