using Engine;
using Varnhold;
using Varnhold.Skerrywar.UI;

namespace Bench;

/// <summary>Writes down how the islands lie, for the charts: dotnet run -c Release --project bench -- land. Due after new seeds.</summary>
static class LandReport
{
    /// <param name="folder">The folder of the game's content.</param>
    public static void Write(string folder)
    {
        GameLoop.Reset();
        IslandPlans.Store(folder, ModuleLibrary.AddTo(Scenes.Create("Land")));
    }
}
