namespace Varnhold.Skerrywar.Tutorial;

/// <summary>What the lesson says to somebody who plays with one kind of device.</summary>
[ByValue]
public sealed class StartLevelTutorialDef
{
    public Notification selectSquad = "UI/Guide/Select", moveSquad = "UI/Guide/Move";
    public Notification m_RotateGuide = "UI/Guide/Rotate", m_ZoomGuide = "UI/Guide/Zoom";
}
