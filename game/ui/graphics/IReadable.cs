namespace Varnhold.Skerrywar.UI;

/// <summary>Shows something that must not be mirrored, wherever it stands.</summary>
interface IReadable
{
    /// <summary>Called when it is switched on, and when the interface around it was turned over.</summary>
    void KeepReadable();
}
