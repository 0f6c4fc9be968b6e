namespace Engine;

/// <summary>Something that players do, such as "Pause". What does it is written in the <see cref="InputMap"/>s.</summary>
public sealed class InputAction
{
    /// <summary>Another array after each change: any thread may be the first to mention an action.</summary>
    static volatile InputAction[] all = [];

    static readonly Lock mentioning = new();

    InputAction(int id, string name) => (Id, Name) = (id, name);

    /// <summary>The action's place in <see cref="All"/>, which stays the same while the program runs.</summary>
    public int Id { get; }

    public string Name { get; }

    /// <summary>Whether some map gives the action two directions.</summary>
    public bool IsAxis { get; internal set; }

    /// <summary>All actions, in the order in which the maps first mentioned them.</summary>
    public static IReadOnlyList<InputAction> All => all;

    /// <summary>The action with this name; null if no map has ever mentioned it.</summary>
    public static InputAction? Find(string name) => Array.Find(all, a => a.Name == name);

    /// <summary>The action of this name. One that no map has mentioned yet is never done, until a map does.</summary>
    public static InputAction Mention(string name)
    {
        lock (mentioning)
        {
            if (Find(name) is { } known) return known;
            var action = new InputAction(all.Length, name);
            all = [.. all, action];
            return action;
        }
    }
}
