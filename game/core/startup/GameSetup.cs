namespace Varnhold.Skerrywar;

/// <summary>Gives everybody below it the call for wiring up, before anything in the scene starts.</summary>
public sealed class GameSetup : Component
{
    protected override void OnCreate()
    {
        foreach (var participant in Object.AllBelow<IGameSetup>(inactive: true)) participant.OnGameAwake();
    }
}
