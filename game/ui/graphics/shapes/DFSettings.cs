namespace Varnhold.Skerrywar.UI;

/// <summary>
/// How the shader of soft-edged shapes draws one of them. Travels in the vertices, where all zeros are the standard look.
/// </summary>
public readonly record struct DFSettings(float fill, float fraction, float pixelWidth, float shadow, int bands)
{
    public static DFSettings standard => new(fill: 1, fraction: 0.5f, pixelWidth: 1, shadow: 0, bands: 0);

    public Vector2 uv1 => new(fraction - 0.5f, pixelWidth - 1);

    /// <summary>Packs two values into y: the whole number holds the bands, the rest the shadow.</summary>
    public Vector2 uv2 => new(fill - 1, shadow * 0.99f + bands);

    public void ApplyTo(ref Vertex vertex)
    {
        vertex.Uv1 = uv1;
        vertex.Uv2 = uv2;
        vertex.Normal = Vector3.UnitZ;
    }
}
