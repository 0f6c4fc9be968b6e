namespace Varnhold.Skerrywar;

/// <summary>Where the player is while a command makes sense.</summary>
[Flags]
public enum DebugScope { Campaign = 1, Level = 2, MainMenu = 4, All = -1 }

/// <summary>Lets developers call a static method by a name. It may ask for one word, and may answer with lines of text.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class DebugCommandAttribute(string name, DebugScope scope = DebugScope.All) : Attribute
{
    public readonly string name = name;
    public readonly DebugScope scope = scope;
}
