namespace Proto;

/// <summary>The networks that films come from. The game speaks to the first one only.</summary>
public enum AdServiceKind { E_UNKNOWN, E_GOOGLE_ADMOB, E_HUAWEI }
