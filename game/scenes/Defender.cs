using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>
/// Presses "Defend" where nobody else does it: for pictures, films and measurements. It stands on the state in which heroes are chosen.
/// </summary>
public sealed class Defender : Component
{
    /// <summary>Sends the heroes who usually go, as soon as the line-up is open. To be called until the battle begins.</summary>
    public static void Press()
    {
        if (LoadoutUI.hasInstance) LoadoutUI.instance.StartBattle();
    }

    protected override void OnUpdate()
    {
        if (!AllScenes.hasPlayer || CommandLine.Has("film")) Press();
    }
}
