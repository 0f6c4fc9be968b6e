namespace Varnhold.Skerrywar.ProfileInternals;

/// <summary>The keys that a player has chosen.</summary>
public sealed class ControllerMaps
{
    /// <summary>Maps of keyboard and mouse, as <see cref="InputMap.ToXml"/> writes them.</summary>
    public List<string> maps = [];

    public static ControllerMaps Capture(int playerId) => new()
    {
        maps = [.. InputPlayer.Get(playerId).Maps.Where(static map => map.Controller != ControllerKind.Joystick)
            .Select(static map => map.ToXml())],
    };

    public void Apply(int playerId)
    {
        LoggerHelper.Info("Applying player custom control maps");
        foreach (var map in maps) InputPlayer.Get(playerId).LoadMap(map);
    }
}
