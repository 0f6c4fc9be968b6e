namespace Varnhold.Skerrywar;

/// <summary>Thrown at houses.</summary>
public sealed class Torch : SelfPoolingPrefab;
