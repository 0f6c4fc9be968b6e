namespace Varnhold.Skerrywar;

/// <summary>What the game opens on: a quiet sea, while an island is made in the background.</summary>
static class StartScene
{
    /// <summary>The setting that remembers where the game opened last, so that it opens elsewhere.</summary>
    public const string lastLevel = "LastLevel";

    public static IEnumerable<SceneObject> Build()
    {
        var level = (Settings.GetInt(lastLevel, -1) + 1) % FirstChapter.Levels.Count;
        var setting = FirstChapter.Levels[level].levelSetting.sceneSetting!;
        var sky = TitleScene.Sky(setting.mood, setting.clouds);
        yield return sky;
        yield return new("Opening") { new Opening { sky = sky, setting = setting, level = level } };
    }

    /// <summary>Made once the sky is seen.</summary>
    public static SceneObject Campaigns()
    {
        SceneObject islands = new("Islands"), map = new("Map");
        var generator = new IslandGenerator { islandContainer = islands.Transform };
        return new("Campaigns")
        {
            new CampaignManager { islandGenerator = generator, campaignContainer = map.Transform },
            generator, islands, map,
            new AudioStateListener(),
        };
    }
}
