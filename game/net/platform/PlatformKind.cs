namespace Varnhold.Skerrywar;

/// <summary>The stores and services that sell the game and know its players. Tables use these numbers.</summary>
public enum PlatformKind { OwnChannel, AppStore, GooglePlay, Test, Huawei }
