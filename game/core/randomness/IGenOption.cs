namespace ControlledRandomness;

/// <summary>One of the things from which chance chooses. Its tags and ranges say with what it goes together.</summary>
public interface IGenOption
{
    IEnumerable<Range> ranges { get; }

    IEnumerable<Tag> tags { get; }

    /// <summary>The weight of this option among the others.</summary>
    float probability { get; }
}
