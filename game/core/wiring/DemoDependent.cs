namespace Varnhold.Skerrywar;

/// <summary>Marks what belongs to the game at a fair only, or everywhere else. <see cref="SceneMarks"/> takes it out.</summary>
public sealed class DemoDependent : Component
{
    public enum Availability { NonDemoOnly = 0, DemoOnly = 1, AlwaysAvailable = 2 }

    public Availability availableInDemo;

    /// <summary>The component that is meant; the whole object if there is none.</summary>
    public Component? specificComponent;
}
