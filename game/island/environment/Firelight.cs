namespace Varnhold.Skerrywar;

/// <summary>The flickering light that burning houses throw on everything around them.</summary>
public sealed class Firelight : IslandComponent, IIslandWipe
{
    /// <summary>As many fires as the shaders know. More houses hardly ever burn at a time.</summary>
    static readonly ShaderId[] fireIds = ["_FireA", "_FireB", "_FireC"];
    static readonly ShaderId lampsId = "_Lamps";

    protected override void OnUpdate()
    {
        const float height = 0.7f, byDay = 0.45f;
        var brightness = Maths.Lerp(byDay, 1, Shader.Globals.GetFloat(lampsId));
        var lit = 0;
        foreach (var house in island!.village.houses)
        {
            if (house.fireIntensity <= 0 || lit == fireIds.Length) continue;
            var flicker = 0.88f + 0.12f * MathF.Sin((float)Time.Now * 9 + lit * 2) * MathF.Sin((float)Time.Now * 5.3f + lit);
            var strength = Math.Min(1, 1.6f * house.fireIntensity) * flicker * brightness;
            Shader.Globals.Set(fireIds[lit++], new Vector4(house.Transform.Position + height * Vector3.UnitY, strength));
        }
        while (lit < fireIds.Length) Shader.Globals.Set(fireIds[lit++], default(Vector4));
    }

    public IEnumerator<GenInfo> OnIslandWipe(Island island)
    {
        foreach (var id in fireIds) Shader.Globals.Set(id, default(Vector4));
        yield return new("Firelight");
    }
}
