namespace Varnhold.Skerrywar;

/// <summary>Calls <see cref="IGameSetup"/> on everything below it, before anything in the scene starts.</summary>
public sealed class GameSetup : Component
{
    protected override void OnCreate()
    {
        foreach (var participant in Object.AllBelow<IGameSetup>(inactive: true)) participant.OnGameAwake();
    }
}
