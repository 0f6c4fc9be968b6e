namespace Varnhold.Skerrywar.UI;

/// <summary>Knows how a panel appears and vanishes: at once, sliding, growing.</summary>
public interface IUIVisibility
{
    /// <summary>Whether the panel was last asked to be seen, however far that has come.</summary>
    bool visible { get; set; }

    /// <summary>How much of the panel is seen: 0 is nothing, 1 is all of it.</summary>
    float alpha { get; }

    void SetVisible(bool visible, bool instant);
}
