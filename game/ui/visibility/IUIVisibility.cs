namespace Varnhold.Skerrywar.UI;

/// <summary>Knows how a panel appears and vanishes: at once, sliding, growing.</summary>
public interface IUIVisibility
{
    /// <summary>What was asked for last, however far that has come.</summary>
    bool visible { get; set; }

    /// <summary>0 is fully hidden, 1 is fully shown.</summary>
    float alpha { get; }

    void SetVisible(bool visible, bool instant);
}
