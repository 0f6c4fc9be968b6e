namespace Varnhold.Skerrywar;

/// <summary>Something special that an agent does when there is a chance: jump at somebody, throw an axe.</summary>
public interface IBrainAction
{
    /// <returns>Whether it does it now.</returns>
    bool MaybeAct(Brain brain);
}
