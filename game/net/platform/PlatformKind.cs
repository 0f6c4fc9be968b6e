namespace Varnhold.Skerrywar;

/// <summary>Who sells the game and knows its players. Tables name the number.</summary>
public enum PlatformKind { OwnChannel, AppStore, GooglePlay, Test, Huawei }
