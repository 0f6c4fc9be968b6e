namespace Varnhold.Skerrywar.Tutorial;

/// <summary>One line of the lesson, with up to two signs of what is to be pressed: before and after the words.</summary>
public sealed record Notification(string messageTerm,
    TutorialIcons.IconType icon = TutorialIcons.IconType.None, TutorialIcons.IconType secondaryIcon = TutorialIcons.IconType.None)
{
    /// <summary>The actions, or one direction of each, whose keys fill the gaps {1}, {2} and so on in the words.</summary>
    public (string action, Pole pole)[] keys { get; init; } = [];

    public static implicit operator Notification(string term) => new(term);

    public static implicit operator string(Notification notification) => notification.messageTerm;
}
