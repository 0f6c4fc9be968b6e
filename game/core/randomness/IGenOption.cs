namespace ControlledRandomness;

/// <summary>One of the things that chance may choose, and what it goes with.</summary>
public interface IGenOption
{
    IEnumerable<Range> ranges { get; }

    IEnumerable<Tag> tags { get; }

    /// <summary>Its weight among the others.</summary>
    float probability { get; }
}
