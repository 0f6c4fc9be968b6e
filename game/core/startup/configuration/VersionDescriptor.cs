namespace Varnhold.Skerrywar;

/// <summary>A version of the game, and where to get it.</summary>
public readonly record struct VersionDescriptor(string bigVersion, string smallVersion, string downloadUrl)
{
    /// <summary>The version as it is sent and compared. Both sides spell the third name like that.</summary>
    public string VersionText => $"big_version={bigVersion};small_version={smallVersion};download_rul={downloadUrl}";
}
