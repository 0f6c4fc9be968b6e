namespace Varnhold.Skerrywar;

/// <summary>Somebody whom a flow field can lead to.</summary>
public interface IFlowEntity
{
    /// <summary>An enemy whom the field led here stands near.</summary>
    void Threaten(Agent agent);
}
