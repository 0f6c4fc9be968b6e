using Varnhold.Skerrywar;
using Varnhold.Skerrywar.RaidPlanning;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

public sealed class RaidsMenuTests : IDisposable
{
    readonly IReadOnlyList<string> words = CommandLine.Arguments;

    public void Dispose() => CommandLine.Arguments = words;

    [Fact]
    public void A_raid_is_laid_out_with_tokens_kept_and_loaded_again()
    {
        CommandLine.Arguments = ["raids"];
        using var play = new Play("--size", "1280x640");
        play.WaitFor(static () => UIScreens.Named("Raids") is { isTop: true });
        play.Seconds(1);
        var menu = RaidsMenu.instance;
        Vector2 Face(int kind) => Pixel(kind * 104 - 52, 848 - 52);
        Vector2 Water(float x, float seconds) => Pixel((x + 4) * 96, 56 + (6 - seconds / 4) * 96);

        play.Drag(Face(1), Water(-2, 4));
        play.Click(Face(1));
        play.Drag(Face(2), Water(-2, 4));
        play.Drag(Face(4), Water(1, 0));
        play.Frames(2);
        var board = menu.Object.Child("Body")!.Child("Board")!;
        Assert.All(board.AllBelow<AgentInfo>(), info => Assert.True(Bottom(info.text.Object) >= Bottom(board), "How many come is hidden"));
        play.Drag(Face(8), Water(10, 8));
        play.Drag(Water(1, 0.5f), Water(-1.2f, 8.5f));
        play.Seconds(0.5);
        play.Save("raids/laid");
        string[] laid = ["Wave 14: 4 s, 2 raider-sword, 1 raider-shield; 8 s, 1 raider-tank", "Wave 4: 8 s, 1 raider-berserker"];
        Assert.Equal(laid, Laid());

        play.Click(Pixel(1200, 796));
        InputQueue.Type("Two waves/../");
        play.Frames(2);
        play.Click(Pixel(1650, 796));    // save
        play.Drag(Water(1, 0.5f), Water(3, -20));    // off the board
        play.Drag(Water(10, 8), Water(3, -20));
        Assert.Equal([laid[0]], Laid());
        play.Click(Pixel(1930, 796));    // load
        Assert.Equal(laid, Laid());
        Assert.Equal(["Two waves"], RaidSketch.Names);

        static IEnumerable<string> Laid() => RaidPlanningBoard.Instance.AllBelow<RaidWaveToken>().Where(static wave => wave.unitCount > 0)
            .Select(static wave => $"{wave.Name}: {string.Join("; ", wave.shipTokens.Select(static ship => ship.Name.Split(", ", 2)[1]))}");

        static float Bottom(SceneObject thing) => ((RectTransform)thing.Transform).GetWorldRect().Min.Y;

        // From the upper left of the menu's body, in units of its layout
        Vector2 Pixel(float x, float y)
        {
            var body = (RectTransform)menu.Object.Child("Body")!.Transform;
            return body.TransformPoint(new(x - 1032, 424 - y, 0)).XY();
        }
    }

    [Fact]
    public void Raiders_come_as_they_were_laid_out()
    {
        RaidSketch sketch = new()
        {
            waves =
            [
                [new(-1, 0, new() { [VikingType.Archer] = 3 }), new(2, 6, new() { [VikingType.Sword] = 2, [VikingType.Beserker] = 1 })],
                [new(0, 0, new() { [VikingType.Tank] = 1 })],
            ],
        };
        Raid.handmade = RaidTable.Build(sketch).ToPlan("Test").raidDef;
        try
        {
            using var play = Play.OnIsland(2, hasRaiders: true);
            var island = IslandGameplayManager.Instance.currentIsland.Target!;
            Assert.Equal([0, 6 + 20 + 0.1f * 12], island.raid.waves.Select(static wave => wave.startTime));
            Assert.Equal([0, 6], island.raid.waves[0].landings.Select(static landing => landing.startTime));
            (VikingType, int)[] all = [(VikingType.Sword, 2), (VikingType.Archer, 3), (VikingType.Tank, 1), (VikingType.Beserker, 1)];
            Assert.Equal(all, island.enemyFaction.squads
                .SelectMany(static squad => squad.agents).CountBy(static raider => raider.Get<VikingAgent>()!.kind)
                .OrderBy(static kind => kind.Key).Select(static kind => (kind.Key, kind.Value)));
            play.Until(() => island.raid.waves[0].allLanded, seconds: 60, frame: 1 / 20.0);
        }
        finally { Raid.handmade = null; }
    }
}
