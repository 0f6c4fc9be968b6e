namespace ControlledRandomness;

/// <summary>Makes its object differ from others of its kind, the same way for the same memory and seed.</summary>
public interface IOnGenerate
{
    void OnGenerate(PropertyBank bank, int seed);
}
