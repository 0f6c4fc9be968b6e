using Proto;

namespace Varnhold.Skerrywar;

/// <summary>A network that shows films.</summary>
public abstract class AdService
{
    public abstract bool IsReady(AdInfoItem film);

    /// <summary>Gets a film ready that the player may soon want to see.</summary>
    public virtual void Preload(AdInfoItem film) { }

    /// <param name="context">What the server is to know with the film, such as the island whose spoils it doubles.</param>
    /// <param name="onEnd">To be told whether the player has seen the film to its end, on any thread. Only the first word counts.</param>
    public abstract void Show(AdInfoItem film, string context, Action<bool> onEnd);
}
