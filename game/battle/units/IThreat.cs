namespace Varnhold.Skerrywar;

/// <summary>Something that a soldier had better look out for: an archer who aims, somebody who jumps at him.</summary>
public interface IThreat
{
    Vector3 GetPos(Agent agent);

    /// <summary>The direction of the threat, seen from the agent.</summary>
    Vector3 GetThreatDir(Agent agent);

    float GetThreatDistance(Agent agent);

    /// <summary>Whether the threat still means this agent.</summary>
    bool GetTreatValid(Agent agent);
}
