namespace Varnhold.Skerrywar.UI;

/// <summary>What it is all about. A new player reads it while the fog hides his first island, and while it opens.</summary>
public sealed class FirstWords : Singleton<FirstWords>, IGameSetup
{
    /// <summary>Real seconds for which the words are seen at least, and for which they stay when the fog opens later than that.</summary>
    const float reading = 3.5f, staying = 1.5f;

    const float height = 84, side = 48, edge = 40;

    readonly Label words = Lettering.Name("TIP/00", colour: Palette.paper);
    readonly UIVisibilityScaleFade visibility = new() { hiddenScale = 1 };
    Routine? telling;

    public static bool isTelling => HasInstance && Instance.visibility.visible;

    public static SceneObject Build()
    {
        var told = new FirstWords();
        told.words.BestFit = false;
        return new("First words", Place.All())
        {
            told,
            new SceneObject("Line", RectTransform.At(new(0.5f, 0), new(0, height), new(0, edge)))
            {
                told.visibility, new CanvasGroup(), Panels.Badge(),
                new SceneObject("Words", Place.Between(side, side)) { told.words },
            },
        };
    }

    public void OnGameAwake() => visibility.SetVisible(false, instant: true);

    /// <summary>Keeps the words over the loading screen, which comes meanwhile, and fades while they stay.</summary>
    protected override void OnUpdate()
    {
        if (visibility.visible && Object.SiblingIndex != Object.Parent!.Children.Count - 1) Object.SiblingIndex = int.MaxValue;
    }

    public void Tell()
    {
        visibility.SetVisible(true, instant: false);
        Panels.FitTo(words, (RectTransform)visibility.Transform, side);    // hidden words would still be in another language
        telling?.Stop();
        telling = StartRoutine(Run());

        IEnumerator Run()
        {
            yield return Wait.RealSeconds(reading);
            if (FogVeil.Instance.isClosed)
            {
                while (FogVeil.Instance.isClosed) yield return null;
                yield return Wait.RealSeconds(staying);
            }
            visibility.SetVisible(false, instant: false);
        }
    }
}
