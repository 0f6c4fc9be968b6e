namespace Varnhold.Skerrywar.UI;

/// <summary>What a control looks like at the moment.</summary>
public enum ControlState
{
    Rest,

    /// <summary>The pointer is on the control.</summary>
    Hover,

    Pressed,

    /// <summary>Keys or a gamepad act on the control.</summary>
    Focus,

    /// <summary>The control is the chosen one of several, or armed.</summary>
    Chosen,

    /// <summary>The control can't be used now.</summary>
    Closed,

    /// <summary>The control was used, and can't be used again for some seconds.</summary>
    CoolingDown,
}
