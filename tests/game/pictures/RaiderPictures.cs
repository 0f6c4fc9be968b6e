using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>
/// The crews of early and late islands side by side, for people to look at: one must see at once which is stronger, and still know each
/// kind.
/// </summary>
[Trait("Category", "Pictures")]
public sealed class RaiderPictures
{
    const int width = 480, height = 300, columns = 6;

    /// <summary>Heights of the view where a battle begins, and where the player has come close.</summary>
    const float far = 9, near = 4.5f;

    public static TheoryData<string> Hours => ["Spring morning", "Winter", "Autumn dusk", "Night"];

    [Theory]
    [MemberData(nameof(Hours))]
    public void Crews_of_four_strengths(string hour)
    {
        using var play = Play.OnIsland(7, setting: SceneSettings.Named(hour));
        Screen.SetSize(1920, 1080);
        Screen.Samples = 4;
        foreach (var canvas in Scenes.Every<Canvas>(inactive: true))
            if (!canvas.InWorld) canvas.Enabled = false;
        var island = IslandGameplayManager.Instance.currentIsland.Target!;
        foreach (var agent in island.playerFaction.agents.ToArray()) agent.LeaveSquad();
        var camera = LevelCamera.Instance;
        camera.Get<CameraLimiter>()!.Enabled = false;
        Vector3 right = camera.Camera.Transform.Right, ahead = camera.Camera.Transform.Forward.Flatten().Normalised();
        var middle = island.navSpotter.spots.MinBy(spot => camera.Camera.WorldToScreen(spot.Transform.Position).Y)!.navPos + ahead * 0.8f;
        var pictures = new List<Texture>();
        foreach (var strength in (int[])[10, 35, 55, 75])
        {
            var crew = Crew(strength);
            var squad = Squads.Raiders().CreateSquad(middle, island.enemyFaction);
            for (var i = 0; i < crew.Count; i++)
            {
                var aside = right * (0.5f * (i % columns) - 1.25f) + ahead * (0.3f - 0.65f * (i / columns));
                var raider = squad.CreateAgent(crew[i], middle + aside);
                raider.Get<Arsonist>()!.Destroy();    // they only stand there
                raider.Get<KillAllEnemies>()!.Destroy();
                raider.SpawnAgent();
            }
            play.Seconds(0.3);
            foreach (var view in (float[])[far, near]) pictures.Add(Part(view));
            foreach (var raider in squad.agents.ToArray()) raider.LeaveSquad();
            play.Seconds(1);
        }
        Artifacts.Save(Artifacts.Sheet([.. pictures.Where(static (_, i) => i % 2 == 0), .. pictures.Where(static (_, i) => i % 2 == 1)], 4),
            $"raiders/{hour.ToLowerInvariant().Replace(' ', '-')}");
        Screen.Samples = 0;

        Texture Part(float view)
        {
            (camera.ViewHeight, camera.PanPosition) = (view, middle.worldPosition + 0.2f * Vector3.UnitY);
            play.Frames(2);
            var (picture, part) = (play.Picture, new Texture(width, height));
            for (var y = 0; y < height; y++)
                picture.Pixels.AsSpan(((picture.Height - height) / 2 + y) * picture.Width + (picture.Width - width) / 2, width)
                    .CopyTo(part.Pixels.AsSpan(y * width));
            return part;
        }
    }

    /// <summary>Who comes to an island of that strength: the common raiders, and one of each kind that has been met by then.</summary>
    static List<Agent> Crew(int strength)
    {
        var level = new LevelNode();
        (VikingType Kind, int From, int Count)[] kinds =
        [
            (VikingType.Sword, 1, 3), (VikingType.SwordShield, 1, 2), (VikingType.Archer, 1, 2), (VikingType.Tank, 22, 1),
            (VikingType.AxeThrower, 32, 1), (VikingType.TankArcher, 43, 1), (VikingType.Twohanded, 50, 1), (VikingType.Beserker, 62, 1),
        ];
        var known = kinds.Where(kind => kind.From <= strength);
        level.SetLevelState(new() { enemyTypes = known.ToDictionary(static kind => kind.Kind, _ => strength) }, Raiders.references);
        return [.. level.enemyReferences.SelectMany(raider =>
            Enumerable.Repeat(raider.viking.Get<Agent>()!, kinds.First(kind => kind.Kind == raider.kind).Count))];
    }
}
