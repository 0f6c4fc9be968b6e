namespace Varnhold.Skerrywar;

/// <summary>Somebody to whom a flow field can lead.</summary>
public interface IFlowEntity
{
    /// <summary>Told when an enemy whom the field led here is near.</summary>
    void Threaten(Agent agent);
}
