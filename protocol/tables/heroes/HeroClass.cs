namespace Proto;

/// <summary>What a hero and his squad are.</summary>
public enum HeroClass { INVALID, MILITIA, ARCHERY, INFANTRY, PIKEMEN }
