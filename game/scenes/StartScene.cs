namespace Varnhold.Skerrywar;

/// <summary>What the game opens on: a quiet sea, while an island is made in the background.</summary>
static class StartScene
{
    /// <summary>The setting that remembers where the game opened last, so that it opens elsewhere.</summary>
    public const string lastLevel = "LastLevel";

    /// <summary>The title's skerry lies far from where the islands stand.</summary>
    static readonly Vector3 titlePlace = new(300, 0, 0);

    public static IEnumerable<SceneObject> Build()
    {
        var level = (Settings.GetInt(lastLevel, -1) + 1) % FirstChapter.Levels.Count;
        Settings.Set(lastLevel, level);

        var title = TitleScene.Build(FirstChapter.Levels[level].levelSetting.sceneSetting!.mood, titlePlace);
        yield return title;

        SceneObject islands = new("Islands"), map = new("Map");
        var generator = new IslandGenerator { islandContainer = islands.Transform };
        yield return new("Campaigns")
        {
            new CampaignManager { islandGenerator = generator, campaignContainer = map.Transform },
            generator, islands, map,
            new AudioStateListener(),
            new Opening { title = title, level = level },
        };
    }
}
