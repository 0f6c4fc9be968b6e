namespace Varnhold.Skerrywar.Protocol;

/// <summary>A file of the game's data as it is in a release.</summary>
/// <param name="version">The SHA-256 of the file, as hexadecimal digits.</param>
/// <param name="size">Bytes to load: the file comes as a ZIP archive.</param>
/// <param name="spaceSize">Bytes of the file itself.</param>
public sealed record VersionFile(string version, uint size, uint spaceSize);
