namespace Varnhold.Skerrywar.UI;

/// <summary>What a control looks like at the moment.</summary>
public enum ControlState
{
    Rest,

    /// <summary>The pointer is on it.</summary>
    Hover,

    Pressed,

    /// <summary>Keys or a pad act on it.</summary>
    Focus,

    /// <summary>One of several, or armed.</summary>
    Chosen,

    /// <summary>Can't be used now.</summary>
    Closed,

    /// <summary>Was used, and can't be again for some seconds.</summary>
    CoolingDown,
}
