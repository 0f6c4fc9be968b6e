using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// A hero's people in a row before him, armed and dressed as he has taught them. The further he has come, the more they are.
/// </summary>
public sealed class PeopleRow : Component
{
    const float width = 560, height = 112, up = 146;

    /// <summary>
    /// Seconds for which nothing else may be chosen before they are painted: whoever runs along the heroes isn't held up.
    /// </summary>
    const float calm = 0.25f;

    readonly Image picture = new Picture { CatchesPointer = false };
    readonly CanvasGroup group = new() { Alpha = 0 };

    /// <summary>The figure of heroes who have none of their own outside a campaign.</summary>
    [NotCloned] MonoHero? figure;

    (int hero, Proto.HeroClass job, int level, int gear, int skill) shown;
    Routine? painting;

    public static SceneObject Build(out PeopleRow people)
    {
        people = new();
        return new("People", RectTransform.At(new(0.5f, 0), new(width, height), new(0, up)))
        {
            people, people.group, people.picture,
        };
    }

    /// <summary>Shows the people of one of the player's heroes.</summary>
    public void Show(HarbingerData hero) => Show(hero, () =>
    {
        var known = hero.BuildHeroDefinition();
        foreach (var trait in Conditions.TraitsOf(hero.Id, hero.classLevel))
            if (new TraitItemEntry(trait).traitDefinition is { } awake) known.SetExtraUpgrade(awake, 0);
        return Dress(known);
    });

    MonoHero Dress(HeroDefinition hero)
    {
        figure = figure.Alive() ?? HeroGeneratorUI.Instance.CreateFigure();
        figure.Show(hero, hero.id);
        return figure;
    }

    /// <summary>Shows the people of a hero who is on a voyage.</summary>
    public void Show(HeroDefinition hero) => Show(hero.harbinger!, () => hero.monoHero.Alive() ?? Dress(hero));

    void Show(HarbingerData hero, Func<MonoHero> dress)
    {
        var next = (hero.Id, hero.classJob, hero.classLevel, hero.equip?.Id * 10 + hero.equip?.level ?? 0, hero.skill?.level ?? 0);
        if (next == shown) return;
        if (next.Id != shown.hero) group.Alpha = 0;
        shown = next;
        painting?.Stop();
        painting = StartRoutine(Paint(dress), whileOff: true);
    }

    IEnumerator Paint(Func<MonoHero> dress)
    {
        yield return Wait.RealSeconds(calm);
        if (!HeroGeneratorUI.HasInstance) yield break;
        picture.Sprite = dress().PaintSquad();
        group.FadeTo(1, calm).InRealTime();
    }

    protected override void OnDestroy()
    {
        if (figure.IsAlive()) figure!.Object.Destroy();
    }
}
