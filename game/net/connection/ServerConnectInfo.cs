namespace Varnhold.Skerrywar;

/// <summary>Where a game server listens: the ports are tried in their order.</summary>
public sealed record ServerConnectInfo(string Ip, List<int> Ports);
