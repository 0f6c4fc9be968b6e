using Qel.Utilities;

namespace Varnhold.Skerrywar.UI;

/// <summary>A hero after a battle: the face and the name, how many raiders the squad has driven off, and what has become of him.</summary>
public sealed class EndLevelHeroIcon : Component, IPoolable
{
    const string dead_ = "Dead";

    /// <summary>Size of the blood behind a fallen hero's face. It stays there, and ends above his name.</summary>
    const float splash = 1.2f;

    /// <summary>A hero who fell looks like the others at first. Then the face pales and sinks aside, and the mark drops onto it.</summary>
    static readonly AnimatorPlan plan = new()
    {
        new AnimatorLayer
        {
            new AnimatorState("Rest",
                new Clip(0).Move((CanvasGroup g) => g.Alpha, Curve.Flat, "Marks").Move((CanvasGroup g) => g.Alpha, Curve.Flat, "Behind")),
            new AnimatorState(dead_, new Clip(0.4f)
                .Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 0), (0.12f, 1), (0.4f, 1)), "Marks")
                .Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 0), (0.1f, 1)), "Behind")
                .Move((Transform t) => t.LocalScale.X, Curve.Soft((0, 0.7f), (0.1f, 1.12f), (0.4f, 1)), "Behind")
                .Move((Transform t) => t.LocalScale.Y, Curve.Soft((0, 0.7f), (0.1f, 1.12f), (0.4f, 1)), "Behind")
                .Move((Transform t) => t.LocalScale.X, Curve.Soft((0, 1.7f), (0.18f, 1), (0.4f, 1)), "Marks")
                .Move((Transform t) => t.LocalScale.Y, Curve.Soft((0, 1.7f), (0.18f, 1), (0.4f, 1)), "Marks")
                .Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 1), (0.4f, 0.5f)), "Face")
                .Move((Transform t) => t.LocalEuler.Z, Curve.Soft((0, 0), (0.18f, 0), (0.3f, 9), (0.4f, 7)), "Face")),
        },
    };

    public Portrait maskedSprite = null!;
    public Label nameText = null!, killsText = null!;

    /// <summary>The mark of a hero who fell. Others tell by it whether he did.</summary>
    public SceneObject dead = null!;

    public SceneObject fled = null!, recruited = null!, blood = null!;

    internal HeroDefinition? hero { get; private set; }

    /// <param name="isAlone">Whether nothing beside the face says who it is, and what has become of him.</param>
    public static SceneObject Build(float size, bool isAlone = true)
    {
        var portrait = Portrait.Disc(Place.All(), default);
        var icon = new EndLevelHeroIcon
        {
            maskedSprite = portrait.GetBelow<Portrait>(inactive: true)!,
            nameText = Lettering.Plain(default, Lettering.note, alignment: TextAlignment.MiddleCentre),
            killsText = Lettering.Name(Words.Plain(""), 36, Palette.softInk),
            blood = Marks.Mark(Place.InMiddle(size * splash, size * splash), "splash", Palette.ember),
            dead = Badge(Palette.ember, "cross", new(1, 1)),
            fled = Badge(Palette.ink, "arrow", new(1, 0)),
            recruited = Badge(Palette.lamp, "plus", new(0, 1)),
        };
        icon.killsText.BestFit = false;
        var made = new SceneObject("Hero", new RectTransform { SizeDelta = new(size) })
        {
            icon, new Animator(plan) { InRealTime = true },
            new SceneObject("Behind", Place.All()) { new CanvasGroup(), icon.blood },
            new SceneObject("Face", Place.All()) { new CanvasGroup(), portrait },
            new SceneObject("Marks", Place.All()) { new CanvasGroup(), icon.dead },
            icon.fled, icon.recruited,
            new SceneObject("Name", Below(12, size + 10, 44)) { icon.nameText },
            new SceneObject("Raiders", Below(54, 110, 44))
            {
                new RowLayout { Spacing = 6, Alignment = new(0.5f) },
                Marks.Mark(new() { SizeDelta = new(34) }, "sword", Palette.softInk),
                new SceneObject("Number", new RectTransform()) { icon.killsText },
            },
        };
        made.Child("Name")!.Active = made.Child("Raiders")!.Active = isAlone;
        return made;

        SceneObject Badge(Colour colour, string mark, Vector2 corner) => !isAlone ? new(mark, new RectTransform())
            : new(mark, RectTransform.At(corner, new(size * 0.36f), corner * 12 - new Vector2(6)))
        {
            Panels.Badge(rim: 4, colour),
            Marks.Mark(Place.InMiddle(size * 0.18f, size * 0.18f), mark, Palette.paper),
        };

        static RectTransform Below(float distance, float width, float height) => new()
        {
            AnchorMin = new(0.5f, 0), AnchorMax = new(0.5f, 0), Pivot = new(0.5f, 1), AnchoredPosition = new(0, -distance),
            SizeDelta = new(width, height),
        };
    }

    public void OnRemoved() => Object.Active = true;

    public void OnReturned() => Object.Active = false;

    public void Fill(EnglishSquad squad, bool hasFled, bool isRecruit)
    {
        hero = squad.hero!;
        maskedSprite.Show(hero);
        nameText.words = hero.nameTerm;
        killsText.Value = IntStringCache.GetNumber(squad.BuildBattleReport().Monster.Sum(static raiders => raiders.KillCount));
        dead.Active = !squad.IsHeroAlive;
        blood.Active = dead.Active && Profile.settings.showBlood;
        blood.Transform.LocalEuler = new(0, 0, splashes.Int(360));
        fled.Active = hasFled;
        recruited.Active = isRecruit;
    }

    /// <summary>Chance for the look of the mark alone, so that it changes nothing in the game.</summary>
    static readonly Chance splashes = new(1);

    public void Die()
    {
        maskedSprite.Show(hero!, HeroLifeState.Killed);
        Get<Animator>()!.Play(dead_);
    }
}
