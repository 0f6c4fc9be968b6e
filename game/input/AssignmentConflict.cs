namespace Varnhold.Skerrywar;

/// <summary>Whether a key is free.</summary>
public enum AssignmentConflict
{
    None,

    /// <summary>The key does something else in a battle too. The player may want that until he has moved the other.</summary>
    Soft,

    /// <summary>The menus need the key.</summary>
    Hard,
}
