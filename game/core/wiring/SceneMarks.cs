namespace Varnhold.Skerrywar;

/// <summary>Takes out of a scene what its marks keep for others: for developers, for a fair, or for builds of another kind.</summary>
public static class SceneMarks
{
    /// <param name="scene">Not yet awake, so that nothing notices that there was more.</param>
    public static void Heed(SceneObject scene, bool isDebug, bool isDemo)
    {
        if (!isDebug)
            foreach (var mark in scene.AllBelow<DebugOnly>(inactive: true)) mark.Object.Destroy();
        foreach (var mark in scene.AllBelow<CompilationDependent>(inactive: true))
            if (!mark.isValid) mark.Object.Destroy();
        var unwanted = isDemo ? DemoDependent.Availability.NonDemoOnly : DemoDependent.Availability.DemoOnly;
        foreach (var mark in scene.AllBelow<DemoDependent>(inactive: true))
        {
            if (mark.availableInDemo != unwanted) continue;
            if (mark.specificComponent is { } part) part.Destroy();
            else mark.Object.Destroy();
        }
    }
}
