using Qel.Utilities;
using Varnhold.Skerrywar.Upgrades;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The heroes of a voyage beside its chart: who is rested, who is tired and who fell. Below them stands what was found for them. A warm cup
/// wakes somebody who fell, a full basket lets somebody fight once more before he has to rest.
/// </summary>
public sealed class VoyageCrew : Component
{
    const float disc = 104, gap = 14, tiredAlpha = 0.45f;

    Rows<Seat> seats = null!;
    Supply cups = null!, baskets = null!;

    static CampaignSave Save => Profile.campaign!;

    /// <summary>A hero's place in the row.</summary>
    sealed class Seat : Component
    {
        public Portrait portrait = null!;
        [NotCloned] public HeroDefinition hero = null!;
    }

    /// <summary>How many of one thing there are.</summary>
    sealed class Supply : Component
    {
        public Label count = null!;

        public static SceneObject Build(string name, string picture, float left)
        {
            var supply = new Supply { count = Lettering.Name(default, Lettering.figure, alignment: TextAlignment.MiddleLeft) };
            return new(name, Place.At(left, disc + 2 * gap, 148, 76))
            {
                supply, Panels.Plaque(), Marks.Icon(RectTransform.At(new(0, 0.5f), new(60), new(12, 0)), picture),
                new SceneObject("Count", Place.Between(84, 12)) { supply.count },
            };
        }

        public void Show(int number)
        {
            Object.Active = number > 0;
            count.words = Words.Plain(IntStringCache.GetNumber(number));
        }
    }

    /// <param name="place">Its upper left corner counts; the row is as long as there are heroes.</param>
    public static SceneObject Build(RectTransform place)
    {
        var crew = new VoyageCrew();
        var row = new SceneObject("Heroes", Place.At(0, 0, 12 * (disc + gap), disc))
        {
            new RowLayout { Spacing = gap, Alignment = new(0, 0.5f) },
        };
        SceneObject cups = Supply.Build("Cups", "warm-cup", 0), baskets = Supply.Build("Baskets", "full-basket", 148 + gap);
        (crew.cups, crew.baskets) = (cups.Get<Supply>()!, baskets.Get<Supply>()!);
        crew.seats = new(row, crew.MakeSeat);
        return new("Crew", place) { crew, row, cups, baskets };
    }

    Seat MakeSeat()
    {
        var seat = new Seat();
        var control = Controls.Person("Hero", new RectTransform { SizeDelta = new(disc) }, default, () => Offer(seat.hero));
        control.Add(seat);
        control.Add(new CanvasGroup());
        seat.portrait = control.GetBelow<Portrait>(inactive: true)!;
        return seat;
    }

    protected override void OnEnable() => Refresh();

    public void Refresh()
    {
        if (Profile.campaign is not { isVoyage: true } save) return;
        seats.Show(save.heroes.Where(static hero => hero.recruited), static hero => hero.id, static (seat, hero) =>
        {
            seat.hero = hero;
            seat.portrait.Show(hero, hero.IsAlive ? HeroLifeState.Alive : HeroLifeState.Killed);
            seat.Get<CanvasGroup>()!.Alpha = hero.IsFatigued ? tiredAlpha : 1;
        });
        cups.Show(Count<GrailUpgradeDefinition>());
        baskets.Show(Count<CornucopiaUpgradeDefinition>());
    }

    static int Count<T>() where T : HeroUpgradeDefinition => Save.inventory.Count(static found => found.definition is T);

    /// <summary>Offers what can help a hero, or else says who he is.</summary>
    void Offer(HeroDefinition hero)
    {
        if (Save.inventory.Find(found => found.definition is GrailUpgradeDefinition or CornucopiaUpgradeDefinition
            && found.definition.CanPurchaseLevel(hero, 0)) is not { } help)
        {
            TipManager.Instance.ShowTip(hero.GetLocalizedName());
            return;
        }
        ModalOverlay.Get().Confirm(new Words("VOYAGE/HELP").With("NAME", (Words)hero.nameTerm), help.definition.descriptionTerm, () =>
        {
            help.definition.ApplyToRecord(hero, 0);
            Save.inventory.Remove(help);
            Profile.SaveVoyage(atCheckpoint: false);
            Refresh();
            return true;
        });
    }
}
