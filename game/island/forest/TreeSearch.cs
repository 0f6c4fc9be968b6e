namespace Varnhold.Skerrywar.Forestry;

/// <summary>
/// Marks what is found when somebody looks for trees, as where squads and gardens need room. Tufts and flowers don't have it.
/// </summary>
public sealed class TreeSearch : Component;
