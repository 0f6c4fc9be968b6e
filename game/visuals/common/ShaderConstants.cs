namespace Varnhold.Skerrywar;

/// <summary>
/// The values that all shaders of the game share, and those that several owners change together, such as the darkness of a scene.
/// </summary>
public sealed class ShaderConstants : Singleton<ShaderConstants>, IGameSetup
{
    /// <summary>One owner's part in a shared value. The modifiers of a value act one after the other, from 0 on in each frame.</summary>
    [ByValue]
    public sealed class Modifier
    {
        public ShaderId shaderId;
        public float add;
        public float multiply = 1;

        /// <summary>How much of the modifier counts, 0 to 1.</summary>
        public float alpha = 1;

        /// <summary>Modifiers act in this order, the lowest first.</summary>
        public float sortOrder;
    }

    static readonly ShaderId unscaledTime = "_UnscaledTime";

    public Colour bloodColor = new(1, 0, 0);
    public Colour snowColor = new(0.7f, 0.7f, 0.7f);
    public Colour foamColor = new(0.7f, 0.7f, 0.7f);
    public Colour longshipColor = new(0.3f, 0.3f, 0.3f);
    public float colorOffset;

    /// <summary>The modifiers that count at present. Their owners add and remove them.</summary>
    public readonly List<Modifier> activeModifiers = [];

    readonly Dictionary<int, float> globalValues = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        ApplyGlobals();
    }

    public void OnGameAwake() => Shader.Globals.Switch("_GAME_ON", true);

    protected override void OnDestroy() => Shader.Globals.Switch("_GAME_ON", false);

    void ApplyGlobals()
    {
        Shader.Globals.Set("_BloodColor", bloodColor);
        Shader.Globals.Set("_SnowColor", snowColor);
        Shader.Globals.Set("_FoamColor", foamColor);
        Shader.Globals.Set("_LongshipColor", longshipColor);
        Shader.Globals.Set("_ColorOffset", colorOffset);
        Shader.Globals.Set("_WaterLevel", WorldConstants.waterLevel);
    }

    protected override void OnUpdate() => Shader.Globals.Set(unscaledTime, (float)Time.RealNow);

    /// <summary>A value whose last modifier has gone stays as it was.</summary>
    protected override void OnLateUpdate()
    {
        globalValues.Clear();
        activeModifiers.StableSort(static (a, b) => a.sortOrder.CompareTo(b.sortOrder));
        foreach (var modifier in activeModifiers)
        {
            var value = globalValues.GetValueOrDefault(modifier.shaderId);
            globalValues[modifier.shaderId] = Maths.Lerp(value, value * modifier.multiply + modifier.add, modifier.alpha);
        }
        foreach (var (id, value) in globalValues) Shader.Globals.Set(id, value);
    }
}
