using Varnhold.Skerrywar;

namespace Tests.Input;

public sealed class InputMapTests : WorldTest
{
    static readonly string[] battle =
    [
        "SelectPreviousSquad",
        "SelectNextSquad", "SelectSquad1", "SelectSquad2", "SelectSquad3",
        "SelectSquad4", "GameplaySelect", "GameplayDeselect", "ManualSlomo",
    ];

    /// <summary>Buttons that menus use while they are open may have another meaning in a battle.</summary>
    [Theory]
    [InlineData(GameController.classicLayout)]
    [InlineData(GameController.quickSelectLayout)]
    public void Nothing_in_a_battle_does_two_things_at_once(string layout)
    {
        InputMaps.Define();
        var player = InputPlayer.Get(0);
        foreach (var map in player.Maps) map.Enabled = map.Layout == "Default" || map.Layout == layout;
        var clashes =
            from map in player.Maps
            where map.Enabled
            from binding in map
            where battle.Contains(binding.Action.Name) || binding.Action.Name.StartsWith("Cursor")
            from other in player.Conflicts(binding)
            where binding.Control.Kind != ControllerKind.Joystick || !other.Action.Name.StartsWith("UI")
            select $"{binding.Control}: {binding.Action.Name} and {other.Action.Name}";
        Assert.Empty(clashes);
    }
}
