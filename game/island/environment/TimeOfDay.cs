namespace Varnhold.Skerrywar.WorldEnvironment;

/// <summary>Lights the island as its level's hour and season want it.</summary>
public sealed class TimeOfDay : ChildComponent<EnvironmentManager>, IGameSetup
{
    static readonly ShaderId sideSunColorId = "_SideSunColor", upSunColorId = "_UpSunColor",
        minAmbientColorId = "_MinAmbientColor", maxAmbientColorId = "_MaxAmbientColor",
        mirrorColorId = "_MirrorColor", mirrorColor2Id = "_MirrorColor2",
        cloudColorId = "_CloudColor", fogColorId = "_FogColor", lutLerpId = "_LutLerp",
        sunDirId = "_SunDir", cloudCoverageId = "_CloudCoverage", lampsId = "_Lamps";

    /// <summary>The colours of sunlight: the moon's light, the red of a low sun, the gold of morning and afternoon, and noon.</summary>
    static readonly Gradient sunlight = new((0.3f, Colour.Hex("93aee0")),
        (0.62f, Colour.Hex("ffa066")), (0.645f, Colour.Hex("ffd698")), (0.8f, Colour.Hex("fff0cc")));

    // By the brightness of the day: 0 is midnight, 1 is noon

    /// <summary>The colour of the sun on upright surfaces, and on level ones.</summary>
    public Gradient sideSunColor = sunlight, upSunColor = sunlight;

    /// <summary>A tinge over the whole land, of which grey changes nothing.</summary>
    public Gradient lutLerp = new((0, new(0.5f, 0.5f, 0.5f)));

    public Curve saturation = Curve.Linear((0, 1), (1, 1));

    readonly ShaderConstants.Modifier saturationModifier = new() { shaderId = "_Saturation" };

    public void OnGameAwake() => ShaderConstants.Instance.activeModifiers.Add(saturationModifier);

    protected override void OnUpdate()
    {
        if (GetParent()?.sceneSetting is { } setting) ApplyLighting(setting);
    }

    public void ApplyLighting(SceneSetting setting)
    {
        var values = Shader.Globals;
        var brightness = BrightnessAt(setting.dayTime);
        values.Set(sideSunColorId, sideSunColor.At(brightness) * setting.sunIntensity);
        values.Set(upSunColorId, upSunColor.At(brightness) * setting.sunIntensity);
        values.Set(minAmbientColorId, setting.minAmbientColor * setting.ambientIntensity);
        values.Set(maxAmbientColorId, setting.maxAmbientColor * setting.ambientIntensity);
        values.Set(fogColorId, setting.fogColor);
        values.Set(mirrorColorId, setting.seaColor);
        values.Set(cloudColorId, setting.cloudColor);
        values.Set(lutLerpId, lutLerp.At(brightness).Vector - new Vector4(0.5f, 0.5f, 0.5f, 0));
        values.Set(sunDirId, SunAt(setting.dayTime, setting.sunPath));
        saturationModifier.add = saturation.At(brightness);

        var clouds = Math.Clamp(values.GetVector(cloudCoverageId).X, 0, 1);
        values.Set(mirrorColor2Id, Colour.Lerp(setting.seaColor, setting.cloudColor, clouds));
        values.Set(lampsId, Math.Max(setting.mood.Lamps, 0.4f * clouds * clouds));   // people light their lamps under a dark sky, too
    }

    /// <summary>How colourful the world is at an hour, before anything else changes that.</summary>
    public float SaturationAt(float dayTime) => saturation.At(BrightnessAt(dayTime));

    static float BrightnessAt(float dayTime) => dayTime < 0.5f ? 2 * dayTime : 2 - 2 * dayTime;

    /// <summary>The direction towards the sun, also while it is below the world.</summary>
    /// <param name="path">Degrees by which its way over the sky is turned. At 0 it rises where x grows.</param>
    public static Vector3 SunAt(float dayTime, float path)
    {
        var (sin, cos) = MathF.SinCos(dayTime * MathF.Tau);
        return Vector3.Transform(new(sin, -cos, 0), Maths.Euler(0, path, 0));
    }

    /// <summary>The direction towards the light: by night towards the moon, which stands across from the sun.</summary>
    public static Vector3 TowardsLight(Vector3 sun) => sun.Y < 0 ? -sun : sun;
}
