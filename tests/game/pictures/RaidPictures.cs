using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Raids for people to look at: out of the fog, onto the beach, and home.</summary>
[Trait("Category", "Pictures")]
public sealed class RaidPictures
{
    const int columns = 2;

    [Theory]
    [InlineData(1)]
    [InlineData(9)]
    public void A_ship_comes_lands_and_leaves(int level)
    {
        using var play = Play.OnIsland(level, hasRaiders: true);
        Screen.SetSize(768, 432);
        Screen.Samples = 4;
        var camera = LevelCamera.Instance;
        camera.Get<CameraLimiter>()!.Enabled = false;
        camera.ViewHeight = 3;
        var island = IslandGameplayManager.Instance.currentIsland.Target!;
        var ship = island.raid.waves[0].landings[0].ship!;
        var moments = new List<Texture>();

        foreach (var progress in (float[])[0.1f, 0.5f, 1])
        {
            play.Until(() => ship.Progress >= progress, 400);
            Show();
        }
        play.Seconds(0.25);
        Show();
        play.Seconds(0.6);
        Show();
        play.Seconds(1);
        Show();
        play.Until(() => ship.Progress < 0.9f, 200);
        Show();
        play.Until(() => ship.Progress < 0.6f, 200);
        Show();
        Artifacts.Save(Artifacts.Sheet(moments, columns), $"raids/{level}");
        Screen.Samples = 0;

        void Show()
        {
            camera.PanPosition = ship.Transform.TransformPoint(new(0, 0, -0.5f));
            play.Frames(1);
            moments.Add(play.Picture);
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(9)]
    public void A_fleet_of_all_sizes(int level)
    {
        using var play = Play.OnIsland(level);
        foreach (var squad in SquadSelector.Instance.squads.Cast<EnglishSquad>().ToArray())
            if (squad.agents[^1].Get<Archery>() is not null) squad.Object.Destroy();    // archers would let nobody get ashore
        Screen.SetSize(1280, 720);
        Screen.Samples = 4;
        var raid = IslandGameplayManager.Instance.currentIsland.Target!.raid;
        var landings = raid.waves.SelectMany(static wave => wave.landings).Take(3).ToArray();
        for (var i = 0; i < landings.Length; i++)
        {
            var landing = landings[i];
            landing.Reset();
            landing.shipTemplate = Longships.all[^(i + 1)];
            landing.loads[0].count = (int)(landing.shipTemplate.DeckCapacity / landing.loads[0].agentArea);
            landing.SpawnShip();
        }
        for (var i = 0; i < landings.Length; i++)
        {
            landings[i].Launch();
            play.Seconds(i < 2 ? 4.5 : 7);
        }
        play.Save($"raids/{level}-fleet");
        play.Until(() => landings[0].ship!.landed, 60);
        play.Seconds(0.35);
        var camera = LevelCamera.Instance;
        camera.Get<CameraLimiter>()!.Enabled = false;
        (camera.ViewHeight, camera.PanPosition) = (3.4f, landings[0].position);
        play.Frames(2);
        play.Save($"raids/{level}-fleet-ashore");
        Screen.Samples = 0;
    }
}
