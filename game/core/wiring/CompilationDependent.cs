namespace Varnhold.Skerrywar;

/// <summary>Marks an object for builds with certain symbols. <see cref="SceneMarks"/> takes it out of all others.</summary>
public sealed class CompilationDependent : Component
{
    public enum Behaviour { RequireAll = 0, RequireNone = 1, RequireAny = 2 }

    static readonly string[] symbols =
    [
#if DEBUG
        "DEBUG",
#else
        "RELEASE",
#endif
    ];

    public Behaviour behaviour;
    public List<string> Defines = [];

    public bool isValid => behaviour switch
    {
        Behaviour.RequireAll => Defines.TrueForAll(symbols.Contains),
        Behaviour.RequireNone => !Defines.Exists(symbols.Contains),
        _ => Defines.Exists(symbols.Contains),
    };
}
