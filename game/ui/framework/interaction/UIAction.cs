namespace Qel.UISystem;

/// <summary>What keys and gamepad buttons do in a menu, besides moving the focus.</summary>
public enum UIAction
{
    Submit = 0,
    Secondary = 1,
    Tertiary = 2,
    Cancel = 3,
    TabRight = 4,
    TabLeft = 5,
}
