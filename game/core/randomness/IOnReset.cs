namespace ControlledRandomness;

/// <summary>Takes back what <see cref="IOnGenerate"/> did.</summary>
public interface IOnReset
{
    void OnReset();
}
