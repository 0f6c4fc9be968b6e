namespace Varnhold.Skerrywar;

/// <summary>The first scene: a bare sky, out of which the title's sea comes.</summary>
static class StartScene
{
    public const string Name = "Start";

    public static IEnumerable<SceneObject> Build()
    {
        if (CommandLine.Has("faces"))
        {
            yield return FacesScene.Build();
            yield break;
        }
        if (CommandLine.Has("pieces"))
        {
            yield return PiecesScene.Build();
            yield break;
        }
        // A faulty release is given back now, not when the player comes to its fault
        if (Content.Newer is not null)
        {
            foreach (var chapter in LevelBook.Chapters) Chapters.LevelsOf(chapter);
            RaiderNumbers.Of(VikingType.Sword);
        }
        var setting = Chapters.lastVisited.levelSetting.sceneSetting!;
        Daylight.Shine(setting);
        var sky = FogVeil.Sky(setting.mood.FirstYaw);
        sky.Add(new LoadScene { setting = setting });
        yield return sky;
    }
}
