namespace Varnhold.Skerrywar.UI;

/// <summary>Part of the interface that must not be mirrored, wherever it stands.</summary>
interface IReadable
{
    /// <summary>Called when the part is switched on, and when the interface around it was mirrored.</summary>
    void KeepReadable();
}
