namespace Varnhold.Skerrywar;

/// <summary>The networks by which the table of films says who shows one. The game has a contract with the first one only.</summary>
public enum AdServiceKind { E_UNKNOWN, E_GOOGLE_ADMOB, E_HUAWEI }
