namespace Varnhold.Skerrywar.WorldEnvironment;

/// <summary>
/// The hour, the season and the colours of the island that the player is on. The components for light, wind and weather stand below it.
/// </summary>
public sealed class EnvironmentManager : Singleton<EnvironmentManager>
{
    /// <summary>For components below the manager: the player has come to a level.</summary>
    public interface IStartLevel
    {
        void StartLevel(EnvironmentManager manager, LevelNode level);
    }

    /// <summary>For components below the manager: the level is over.</summary>
    public interface IEndLevel
    {
        void EndLevel(EnvironmentManager manager, LevelNode level);
    }

    public Day day;

    /// <summary>Days in a second of the game.</summary>
    public float daySpeed = 0.0003f;

    public bool alwaysAdvance;

    /// <summary>The setting of the level that the player is on.</summary>
    [NotCloned] public SceneSetting? sceneSetting;

    List<IStartLevel> startLevelListeners = [];
    List<IEndLevel> endLevelListeners = [];

    /// <summary>Tells whether the hours pass on the island. Set by whoever leads the battle there.</summary>
    public Func<bool> isFought = static () => false;

    public Year year => sceneSetting?.year ?? 0;

    /// <summary>Whether time of day goes on: during a fight, and while somebody lets it.</summary>
    public bool IsClockRunning => alwaysAdvance || isFought();

    /// <summary>Brings the hour, the season and the weather of an island.</summary>
    public void Begin(Island island)
    {
        Object.Active = true;
        startLevelListeners = AllBelow<IStartLevel>(inactive: true);
        endLevelListeners = AllBelow<IEndLevel>(inactive: true);
        var level = island.levelNode;
        sceneSetting = level.levelState.sceneSetting;
        if (sceneSetting is null) Log.Error($"Level {level.index} has no scene setting");
        else
        {
            day = sceneSetting.dayTime;
            Publish(sceneSetting);
        }
        foreach (var listener in startLevelListeners) listener.StartLevel(this, level);
    }

    /// <summary>Lets the shaders know the colours of all surfaces.</summary>
    public static void Publish(SceneSetting setting)
    {
        var values = Shader.Globals;
        values.Set("_LandColor", setting.LandColor);
        values.Set("_EdgeColor", setting.EdgeColor);
        values.Set("_ShadowColor", setting.ShadowColor);
        values.Set("_RoadColor", setting.RoadColor);
        values.Set("_CliffTop", setting.CliffTop);
        values.Set("_RoofColor", setting.RoofColor);
        values.Set("_WallColor", setting.WallColor);
        values.Set("_BrickColor", setting.BrickColor);
        values.Set("_SunIntensity", setting.sunIntensity);
        setting.mood.Publish();
    }

    public void End(Island island)
    {
        Object.Active = false;
        foreach (var listener in endLevelListeners) listener.EndLevel(this, island.levelNode);
    }

    protected override void OnUpdate()
    {
        if (IsClockRunning) day += Time.Delta * daySpeed;
    }
}
