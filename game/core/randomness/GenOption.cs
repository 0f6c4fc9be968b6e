namespace ControlledRandomness;

/// <summary>Says with what an object goes together, and how often it is chosen.</summary>
public sealed class GenOption : Component, IGenOption
{
    public List<Tag> tags = [];
    public List<Range> ranges = [];
    public float probability = 1;

    IEnumerable<Tag> IGenOption.tags => tags;
    IEnumerable<Range> IGenOption.ranges => ranges;
    float IGenOption.probability => probability;
}
