using SpriteComposing;

namespace ControlledRandomness;

/// <summary>Mirrors, moves, scales and turns a part by chance. Parts whose names share a "#word" do so together.</summary>
public sealed class RandomTransform : SeededComponent, IOnGenerate, IOnReset
{
    /// <summary>Which of its sizes in the world a part gets on both axes.</summary>
    public enum NormalizationMode { None = 0, FitX = 1, FitY = 2, FitSmallest = 3, Average = 4 }

    public enum ScaleAxis { Both = 0, X = 1, Y = 2 }

    public bool flipX, flipY;

    /// <summary>How far the part is moved to each side, at most.</summary>
    public Vector2 randomOffset;

    /// <summary>How many degrees the part is turned, at most.</summary>
    public float randomRotation;

    /// <summary>How much larger or smaller the part gets, at most, as a power of two.</summary>
    public float randomScale;

    public NormalizationMode normalizationMode;
    public ScaleAxis scaleAxis;

    public Vector3 savedPosition { get; private set; }
    public Vector3 savedScale { get; private set; }
    public Quaternion savedRotation { get; private set; }

    public void OnGenerate(PropertyBank bank, int seed)
    {
        var chance = SeedRandom(seed);
        var (position, scale, rotation) = (Transform.LocalPosition, Transform.LocalScale, Transform.LocalRotation);
        (savedPosition, savedScale, savedRotation) = (position, scale, rotation);
        var names = PsdGroup.NamesOf(Object);
        var key = names.FirstOrDefault(static name => name.StartsWith('#')) ?? Name;

        Normalize(ref scale);
        if (flipX && bank.GetBool(key + "FlipX", () => chance.Float() < 0.5f)) scale.X = -scale.X;
        if (flipY && bank.GetBool(key + "FlipY", () => chance.Float() < 0.5f)) scale.Y = -scale.Y;

        // Both sides move away from the middle, or towards it, so that they stay alike
        if (randomOffset.X != 0) position.X += Side(position.X) * Amount("OffsetX", randomOffset.X);
        if (randomOffset.Y != 0) position.Y += Amount("OffsetY", randomOffset.Y);
        if (randomScale != 0)
            switch (scaleAxis)
            {
                case ScaleAxis.Both: scale *= Factor("Scale"); break;
                case ScaleAxis.X: scale.X *= Factor("ScaleX"); break;
                case ScaleAxis.Y: scale.Y *= Factor("ScaleY"); break;
            }
        if (randomRotation != 0)
            rotation *= Maths.Euler(0, 0, Side(position.X) * Amount("Rotation", randomRotation));
        (Transform.LocalPosition, Transform.LocalScale, Transform.LocalRotation) = (position, scale, rotation);

        float Amount(string what, float largest) => bank.GetFloat(key + what, () => RandomAmount(chance, largest));

        float Factor(string what) => bank.GetFloat(key + what, () => MathF.Pow(2, RandomAmount(chance, randomScale)));
    }

    public void OnReset() =>
        (Transform.LocalPosition, Transform.LocalScale, Transform.LocalRotation) = (savedPosition, savedScale, savedRotation);

    void Normalize(ref Vector3 scale)
    {
        if (normalizationMode == NormalizationMode.None) return;
        var size = Vector3.Abs(Transform.WorldScale);
        var wanted = normalizationMode switch
        {
            NormalizationMode.FitX => size.X,
            NormalizationMode.FitY => size.Y,
            NormalizationMode.FitSmallest => Math.Min(size.X, size.Y),
            _ => (size.X + size.Y) / 2,
        };
        scale.X *= wanted / size.X;
        scale.Y *= wanted / size.Y;
    }

    static float Side(float x) => x < 0 ? -1 : 1;

    /// <summary>A random amount on either side of 0. Small amounts come more often than large ones.</summary>
    static float RandomAmount(Chance chance, float largest)
    {
        var amount = chance.Float() * chance.Float() * largest;
        return chance.Float() < 0.5f ? -amount : amount;
    }
}
