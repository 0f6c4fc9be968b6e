namespace Varnhold.Skerrywar;

/// <summary>A version of the game, and where to get it.</summary>
public readonly record struct VersionDescriptor(string bigVersion, string smallVersion, string downloadUrl)
{
    /// <summary>As it is sent and compared. The third name is spelled like that everywhere.</summary>
    public string VersionText => $"big_version={bigVersion};small_version={smallVersion};download_rul={downloadUrl}";
}
