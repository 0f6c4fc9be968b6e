namespace Varnhold.Skerrywar;

/// <summary>What was authored for a level. Nothing of it is saved.</summary>
public sealed class AuthoredLevel : Addition
{
    /// <summary>The place on the map that the level was made from.</summary>
    public LevelTopology? topology;

    /// <summary>What grows on the island: everywhere, and where nobody can walk.</summary>
    public List<ForestDef> grasses = [], forests = [];
}

/// <summary>Whoever has the state of a level finds there what was authored for it.</summary>
public static class LevelAuthoring
{
    extension(LevelState level)
    {
        AuthoredLevel known => (AuthoredLevel)(level.authored ??= new AuthoredLevel());

        public LevelTopology? levelTopology
        {
            get => level.known.topology;
            set => level.known.topology = value;
        }

        public List<ForestDef> Grasses
        {
            get => level.known.grasses;
            set => level.known.grasses = value;
        }

        public List<ForestDef> Forestes
        {
            get => level.known.forests;
            set => level.known.forests = value;
        }

        /// <summary>The hour and season at which the player comes.</summary>
        public SceneSetting? sceneSetting =>
            level.levelTopology?.levelSetting.sceneSetting ?? LevelObjectRegistry.FirstReferenced<SceneSetting>(level);

        /// <summary>The number by which the server knows the level.</summary>
        public int StoryID => level.levelTopology?.levelSetting.index ?? 0;
    }
}
