namespace Varnhold.Skerrywar;

/// <summary>Marks what belongs to the trial version only, or to the whole game only.</summary>
public sealed class DemoDependent : Component
{
    public enum Availability { NonDemoOnly = 0, DemoOnly = 1, AlwaysAvailable = 2 }

    public Availability availableInDemo;

    /// <summary>The component that is meant; the whole object if there is none.</summary>
    public Component? specificComponent;
}
