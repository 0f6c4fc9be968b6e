namespace Varnhold.Skerrywar;

/// <summary>A value of a shader in a field: <c>static readonly ShaderId hover = "_Hover";</c> What sets it takes the number.</summary>
public readonly record struct ShaderId(string name)
{
    public static readonly ShaderId mainTexId = "_MainTex";
    public static readonly ShaderId colorId = "_Color";

    public int id { get; } = Shader.Id(name);

    public static implicit operator ShaderId(string name) => new(name);

    public static implicit operator int(ShaderId shaderId) => shaderId.id;
}
