namespace Varnhold.Skerrywar.Server;

/// <summary>The players' database can't be used. The message is for those who run a server, the result for whoever plays at home.</summary>
sealed class StorageException(OpeningResult result, string message, Exception? cause = null) : IOException(message, cause)
{
    public OpeningResult result { get; } = result;
}
