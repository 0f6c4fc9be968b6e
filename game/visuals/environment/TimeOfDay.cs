/*
 * Passes the parent's scene setting, if there is one, to ApplyLighting on update, which turns the
 * time of day into a brightness and writes light, fog, sea and sun direction to the global shader
 * values. Saturation goes through a modifier instead, registered in OnGameAwake and changed in
 * place afterwards. The mood comes last, and is skipped while it and the clouds are nearly as last
 * applied.
 */
namespace Varnhold.Skerrywar.WorldEnvironment;

/// <summary>Lights the island as its level's hour and season want it, and as the clouds allow.</summary>
public sealed class TimeOfDay : ChildComponent<EnvironmentManager>, IGameSetup
{
    /// <summary>So much more or less cloud is not seen.</summary>
    const float leastChange = 0.004f;

    static readonly ShaderId sideSunColorId = "_SideSunColor", upSunColorId = "_UpSunColor", minAmbientColorId = "_MinAmbientColor", maxAmbientColorId = "_MaxAmbientColor",
        mirrorColorId = "_MirrorColor", mirrorColor2Id = "_MirrorColor2", cloudColorId = "_CloudColor", fogColorId = "_FogColor", lutLerpId = "_LutLerp",
        sunDirId = "_SunDir", cloudCoverageId = "_CloudCoverage";

    // By the brightness of the day: 0 is midnight, 1 is noon

    /// <summary>The sun on what stands upright, and on what lies level.</summary>
    public Gradient sideSunColor = new(), upSunColor = new();

    /// <summary>Grey changes nothing.</summary>
    public Gradient lutLerp = new((0, new(0.5f, 0.5f, 0.5f)));

    public Curve saturation = Curve.Linear((0, 1), (1, 1));

    readonly ShaderConstants.Modifier saturationModifier = new() { shaderId = "_Saturation" };
    Mood? shownMood;
    float shownClouds;

    public void OnGameAwake() => ShaderConstants.Instance.activeModifiers.Add(saturationModifier);

    /// <summary>
    /// Makes the next ApplyLighting apply the mood even if neither it nor the clouds have changed.
    /// </summary>
    protected override void OnEnable() => shownMood = null;

    protected override void OnUpdate()
    {
        if (GetParent()?.sceneSetting is { } setting) ApplyLighting(setting);
    }

    public void ApplyLighting(SceneSetting setting)
    {
        var values = Shader.Globals;
        // Folds the day at noon: 0.25 and 0.75 both give 0.5, and 0.5 gives 1.
        var brightness = setting.dayTime < 0.5f ? 2 * setting.dayTime : 2 - 2 * setting.dayTime;
        values.Set(sideSunColorId, sideSunColor.At(brightness) * setting.sunIntensity);
        values.Set(upSunColorId, upSunColor.At(brightness) * setting.sunIntensity);
        values.Set(minAmbientColorId, setting.minAmbientColor * setting.ambientIntensity);
        values.Set(maxAmbientColorId, setting.maxAmbientColor * setting.ambientIntensity);
        values.Set(fogColorId, setting.fogColor);
        values.Set(mirrorColorId, setting.seaColor);
        values.Set(cloudColorId, setting.cloudColor);
        // Taking half away turns the gradient's grey into an offset of zero.
        values.Set(lutLerpId, lutLerp.At(brightness).Vector - new Vector4(0.5f, 0.5f, 0.5f, 0));
        var (sin, cos) = MathF.SinCos(setting.dayTime * MathF.Tau);
        values.Set(sunDirId, new Vector4(sin, -cos, 0, 0));
        saturationModifier.add = saturation.At(brightness);

        var clouds = Math.Clamp(values.GetVector(cloudCoverageId).X, 0, 1);
        values.Set(mirrorColor2Id, Colour.Lerp(setting.seaColor, setting.cloudColor, clouds));
        // Compares with the clouds last applied, not those of the last frame, so a slow drift of
        // 0.001 a frame still adds up.
        if (setting.mood == shownMood && Math.Abs(clouds - shownClouds) < leastChange) return;
        (shownMood, shownClouds) = (setting.mood, clouds);
        setting.mood.Apply(clouds);
    }
}
