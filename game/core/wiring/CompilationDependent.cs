namespace Varnhold.Skerrywar;

/// <summary>Marks an object that belongs to builds with certain symbols.</summary>
public sealed class CompilationDependent : Component
{
    public enum Behaviour { RequireAll = 0, RequireNone = 1, RequireAny = 2 }

    public Behaviour behaviour;
    public List<string> Defines = [];
}
