namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>How a hero is shown: as he is, as he fell, or as he is remembered.</summary>
public enum HeroLifeState { NotSet = 0, Alive = 1, Killed = 2, Memorial = 3 }
