namespace Varnhold.Skerrywar;

/// <summary>The nearest thing that an agent has to look out for.</summary>
public sealed class Worry(Agent owner)
{
    const float none = float.MaxValue;

    public IThreat? threat { get; private set; }

    /// <summary>The direction from the agent to the threat. It stays as it was when the threat is over.</summary>
    public Vector3 dir { get; private set; }

    public float distance { get; private set; } = none;

    public bool valid => threat.Alive() is { } present && present.GetTreatValid(owner);

    /// <summary>Replaces the known threat with a candidate if that is nearer.</summary>
    public void Consider(IThreat candidate)
    {
        var candidateDistance = candidate.GetThreatDistance(owner);
        if (candidateDistance < distance) (threat, distance) = (candidate, candidateDistance);
    }

    /// <summary>Brings the threat up to date. To be called once a frame.</summary>
    public void UpdateThreat()
    {
        if (valid) (dir, distance) = (threat!.GetThreatDir(owner), threat.GetThreatDistance(owner));
        else (threat, distance) = (null, none);
    }
}
