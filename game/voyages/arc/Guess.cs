namespace ArcConsistency;

/// <summary>A number to try for an unknown. The one with the highest weight is tried first.</summary>
public readonly record struct Guess(Domain domain, float value, float weight)
{
    /// <summary>Settles the unknown. False, and nothing changes, if it is settled already or can't be this number any more.</summary>
    public bool TryApply()
    {
        if (domain.values.Count < 2 || !domain.values.Contains(value)) return false;
        domain.values.Clear();
        domain.values.Add(value);
        return true;
    }
}
