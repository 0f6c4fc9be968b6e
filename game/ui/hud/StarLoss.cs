namespace Varnhold.Skerrywar.UI;

/// <summary>A star that breaks over the place where it was lost. It is shown once a battle.</summary>
public sealed class StarLoss : Component
{
    const string fall = "animation";

    static readonly AnimatorPlan plan = new()
    {
        new AnimatorLayer
        {
            new AnimatorState("Rest", new Clip(0).Move((CanvasGroup g) => g.Alpha, Curve.Flat)),
            new AnimatorState(fall, new Clip(1.6f)
                .Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 0), (0.1f, 1), (1.2f, 1), (1.6f, 0)))
                .Move((Transform t) => t.LocalScale.X, Curve.Soft((0, 0.4f), (0.25f, 1.15f), (0.4f, 1), (1.6f, 0.8f)), "Star")
                .Move((Transform t) => t.LocalScale.Y, Curve.Soft((0, 0.4f), (0.25f, 1.15f), (0.4f, 1), (1.6f, 0.8f)), "Star")
                .Move((Transform t) => t.LocalEuler.Z, Curve.Soft((0, 0), (0.5f, 0), (0.6f, 9), (0.7f, -9), (0.8f, 6), (1.6f, 34)), "Star")
                .Move((Transform t) => t.LocalPosition.Y, Curve.Soft((0, 0), (0.8f, 0), (1.6f, -90)), "Star")
                .Switch((Transform t) => t.Object.Active, [(0, true), (0.7f, false)], "Star/Won")
                .Switch((Transform t) => t.Object.Active, [(0, false), (0.7f, true)], "Star/Lost")
                .Call(0.7f, nameof(HearLoss))),
        },
    };

    /// <summary>Where the star stands on the screen, seen from that place.</summary>
    public Vector2 offset;

    Func<Vector3>? place;

    /// <summary>How many losses the star can still bear. None once it is lost, and where there is no star.</summary>
    int? spare;

    /// <param name="burns">
    /// Whether fire takes the star. Without it the star is cracked from the start, or one would take it for a prize.
    /// </param>
    public static SceneObject Build(string name, Vector2 offset, bool burns = false)
    {
        SceneObject won = Marks.Icon(Place.All(), burns ? "star-large" : "star-cracked"), lost = Marks.Icon(Place.All(), "star-large-lost");
        (won.Name, lost.Name) = ("Won", "Lost");
        var loss = new SceneObject(name, new RectTransform { SizeDelta = new(110) })
        {
            new StarLoss { offset = offset }, new Animator(plan) { InRealTime = true }, new CanvasGroup { BlocksPointer = false },
        };
        var star = new SceneObject("Star", Place.All());
        if (burns) loss.Add(Fire());
        else star.Add(new SceneObject("Ember", Place.All(-12)) { Panels.Badge(rim: 5, Palette.ember) });
        star.Add(won);
        star.Add(lost);
        loss.Add(star);
        return loss;
    }

    static SceneObject Fire() => new("Fire", Place.InMiddle(120, 180, up: 26))
    {
        new Picture(), new FrameAnim { spriteAtlas = Pictures.In("flames"), speed = 12 },
    };

    /// <param name="spare">How many may be lost without costing the star. None if the island has no such star, as on voyages.</param>
    public void Rearm(int? spare)
    {
        this.spare = spare;
        Object.Active = false;
    }

    /// <param name="place">Tells the place in the world, in each frame.</param>
    public void Play(Func<Vector3> place)
    {
        if (spare is null || spare-- > 0) return;
        spare = null;
        this.place = place;
        Object.Active = true;
        Get<Animator>()!.Play(fall, 0, () => Object.Active = false);
    }

    /// <summary>Called by the clip when the star breaks.</summary>
    public void HearLoss() => UiSounds.Post("UI/InGame/LooseItem");

    protected override void OnLateUpdate()
    {
        if (place is not null) ((RectTransform)Transform).StandOver(place(), offset);
    }
}
