namespace Varnhold.Skerrywar;

/// <summary>Shakes the view of a battle. Everything heavy that happens adds a little, which soon fades.</summary>
public sealed class CameraShaker : Singleton<CameraShaker>, IslandGameplayManager.ISetupIsland
{
    /// <summary>How much slow motion slows the shaking, 0 to 1.</summary>
    public float timeScaleEffect = 0.6f;

    /// <summary>The object that is moved about its place in the rig.</summary>
    public Transform shakeTransform = null!;

    /// <summary>How far the view moves when it shakes most.</summary>
    public Vector2 positionMultiplier = new(0.1f);

    /// <summary>How fast the view moves when it shakes least and most.</summary>
    public float timeScaleMin = 1, timeScaleMax = 4;

    /// <summary>How quickly shaking sets in, a second.</summary>
    public float acceleration = 10;

    /// <summary>Seconds until the strongest shaking has faded.</summary>
    public float decayTime = 1;

    public Vector2 seedOffsets = new(0, 500);

    float trauma, intensity, noiseTime;

    float DeltaTime => Maths.Lerp(Time.RealDelta, Time.Delta, timeScaleEffect);

    /// <param name="amount">How much to add: 1 takes the shaking nine tenths of the way to the strongest. Without a battle, and
    /// for players who don't want it, nothing shakes.</param>
    public static void AddShake(float amount)
    {
        if (HasInstance && Profile.settings.shake) Instance.trauma = 1 - (1 - Instance.trauma) * MathF.Pow(10, -amount);
    }

    /// <summary>Moves another camera, which shows the same battle, in the same way.</summary>
    public void CopyShakeTo(Transform target) =>
        (target.LocalPosition, target.LocalRotation) = (shakeTransform.LocalPosition, shakeTransform.LocalRotation);

    public void OnSetup(Island island) => trauma = noiseTime = 0;

    protected override void OnLateUpdate()
    {
        var dt = DeltaTime;
        intensity = intensity >= trauma ? trauma : Maths.MoveTowards(intensity, trauma, acceleration * dt);
        noiseTime += dt * Maths.Lerp(timeScaleMin, timeScaleMax, intensity);
        shakeTransform.LocalPosition = new(intensity * positionMultiplier * new Vector2(Wobble(seedOffsets.X), Wobble(seedOffsets.Y)), 0);
        trauma = Maths.MoveTowards(trauma, 0, dt / decayTime);
    }

    float Wobble(float seed) => 2 * Noise.At(noiseTime + seed, noiseTime + seed) - 1;
}
