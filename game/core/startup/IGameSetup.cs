namespace Varnhold.Skerrywar;

/// <summary>Gets one call before the first frame, in the order of the tree, also on objects that are off.</summary>
public interface IGameSetup
{
    void OnGameAwake();
}
