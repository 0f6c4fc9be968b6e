namespace ControlledRandomness;

/// <summary>Takes back what <see cref="IOnGenerate"/> did to its object.</summary>
public interface IOnReset
{
    void OnReset();
}
