namespace Varnhold.Skerrywar.UI;

/// <summary>Shows the state that a control is in. Who sets the state is no matter of the look.</summary>
public abstract class Look : Component
{
    public abstract ControlState state { get; set; }

    /// <summary>Says no to a press on a closed control.</summary>
    public virtual void Refuse() { }
}
