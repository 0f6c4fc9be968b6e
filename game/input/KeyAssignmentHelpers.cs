namespace Varnhold.Skerrywar;

/// <summary>Finds and changes the keys of what players do in a battle.</summary>
public static class KeyAssignmentHelpers
{
    /// <summary>Maps of keys that nothing else may have, and of those that count only on the sea chart.</summary>
    public const string menus = "Menus", chart = "Chart";

    /// <summary>The key of an action, or of one of its two directions. Further keys of the same action stay as they are.</summary>
    public static Binding? FindKeyboardBinding(InputPlayer player, string action, Pole pole) =>
        player.Maps.Where(static map => map.Controller == ControllerKind.Keyboard).SelectMany(static map => map)
            .FirstOrDefault(binding => binding.Action.Name == action && binding.Pole == pole);

    /// <param name="other">The binding that has the same key.</param>
    public static AssignmentConflict CheckConflicts(InputPlayer player, Binding binding, out Binding? other)
    {
        var conflicts = player.Conflicts(binding)
            .Where(b => b.Map.Category != chart && (b.Action != binding.Action || b.Pole != binding.Pole)).ToList();
        other = conflicts.Find(static b => b.Map.Category == menus) ?? conflicts.FirstOrDefault();
        return other is null ? AssignmentConflict.None
            : other.Map.Category == menus ? AssignmentConflict.Hard : AssignmentConflict.Soft;
    }

    /// <summary>The binding with the key that went down in this frame; null if there is none.</summary>
    public static Binding? PollKeyAssignment(Binding binding) =>
        Controllers.Keyboard.FirstPressed is { } key ? binding with { Control = key, Modifiers = Modifiers.None } : null;

    public static void RestoreDefaultMaps(InputPlayer player)
    {
        player.RestoreDefaults(ControllerKind.Joystick);
        player.RestoreDefaults(ControllerKind.Keyboard);
        player.RestoreDefaults(ControllerKind.Mouse);
    }
}
