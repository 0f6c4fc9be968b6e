namespace Varnhold.Skerrywar;

/// <summary>One thing that the player waits for.</summary>
public sealed record LoadingRequest(int id, LoadingReason reason, object[] args);
