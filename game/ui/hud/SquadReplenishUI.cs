namespace Varnhold.Skerrywar.UI;

/// <summary>Tells beside the face of a hero who rests in a house how many of his squad are inside, and how many are well again.</summary>
/// <remarks>It stands on the house. What is seen of it hangs on the face over the squad, so it is always turned to the player.</remarks>
public sealed class SquadReplenishUI : Component, IIslandEnter, IIslandWipe
{
    const float width = 230, height = 66, shownScale = 0.8f, growSpeed = 15, shrinkSpeed = 7.5f, arrived = 0.001f;

    /// <summary>How dark the hero's colour is on the bar, so that it can be told from the lamp's.</summary>
    const float shade = 0.75f;

    public SquadReplenishLocation location = null!;

    BattleHudIconCell? face;
    SceneObject? visibility;
    ProgressBar startUnitsProgress = null!, healedUnitsProgress = null!;
    Routine? scaling;
    int healedCount;

    public bool shown { get; private set; }

    protected override void OnCreate()
    {
        location.agentEntered += OnUnitEntered;
        location.progressChanged += OnUnitsReplenished;
        location.released += OnReplenishEnded;
    }

    public IEnumerator<GenInfo> OnIslandEnter(Island island) => ResetPanel();

    public IEnumerator<GenInfo> OnIslandWipe(Island island) => ResetPanel();

    IEnumerator<GenInfo> ResetPanel()
    {
        scaling?.Stop();
        visibility?.Destroy();
        (visibility, healedCount, shown) = (null, 0, false);
        yield return new("replenishUI");
    }

    protected override void OnDestroy() => visibility?.Destroy();

    SceneObject Build()
    {
        const float left = 70, right = 22, bar = 20;
        var panel = new SceneObject("House",
            new RectTransform { Pivot = new(0, 0.5f), SizeDelta = new(width, height), LocalScale = Vector3.Zero })
        {
            new CanvasGroup { BlocksPointer = false }, Panels.Plaque(),
            Bar(10, out startUnitsProgress), Bar(36, out healedUnitsProgress),
        };
        return panel;

        SceneObject Bar(float top, out ProgressBar progress)
        {
            var made = Marks.Bar(Place.At(left, top, width - left - right, bar), 0, location.squad!.SquadSize);
            progress = new() { progressImage = made.Get<ScaleBar>()! };
            made.Add(progress);
            return made;
        }
    }

    void OnUnitEntered()
    {
        if (!shown && IslandUIManager.Current.Alive()?.faces.FaceOf(location.squad!) is { } found)
        {
            (face, shown) = (found, true);
            visibility?.Destroy();
            visibility = face.Object.Add(Build());
            visibility.SiblingIndex = 0;    // behind the face
            face.reach = width * shownScale;
            startUnitsProgress.progressImage.FillColour = Shaded(location.squad!.hero?.color ?? Palette.softInk);
            ScaleTo(shownScale, growSpeed);
        }
        RefreshBars();
    }

    static Colour Shaded(Colour colour) => new(colour.R * shade, colour.G * shade, colour.B * shade, colour.A);

    void OnUnitsReplenished(int count)
    {
        healedCount = count;
        RefreshBars();
    }

    void OnReplenishEnded()
    {
        (healedCount, shown) = (0, false);
        if (face.IsAlive()) face.reach = 0;
        ScaleTo(0, shrinkSpeed);
    }

    void RefreshBars()
    {
        if (visibility is null || location.squad is not { } squad) return;
        startUnitsProgress.ratio = Share(location.OccupantCount, squad.SquadSize);
        healedUnitsProgress.ratio = Share(healedCount, squad.SquadSize);
    }

    /// <summary>Share of the squad that is inside; 0 for a squad of nobody.</summary>
    public static float Share(int count, int of) => of > 0 ? count / (float)of : 0;

    /// <summary>Scales the display in real time: the player may pause to think while the squad rests.</summary>
    void ScaleTo(float target, float speed)
    {
        scaling?.Stop();
        if (visibility is { } panel) scaling = StartRoutine(Run(panel));

        IEnumerator Run(SceneObject panel)
        {
            var scale = panel.Transform.LocalScale.Y;
            var direction = target < scale ? -1 : 1;
            while (scale * direction < (target - arrived * direction) * direction)
            {
                scale = Maths.Lerp(scale, target, Math.Clamp(Time.RealDelta * speed, 0, 1));
                panel.Transform.LocalScale = new(scale);
                yield return null;
            }
            panel.Transform.LocalScale = new(target);
            panel.Active = target > 0;
        }
    }
}
