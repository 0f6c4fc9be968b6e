using Qel.Utilities;

namespace Varnhold.Skerrywar.UI;

/// <summary>Somebody who could take a place in the line-up, or nobody.</summary>
public sealed class LoadoutReplaceEntry : Component
{
    public const float width = 316, height = 112;

    const float face = 96, wordsFrom = 120;

    SceneObject picture = null!, ring = null!, second = null!;
    RectTransform nameplate = null!;
    Portrait portrait = null!;
    Label nameText = null!, note = null!;
    Image classImage = null!;

    public LoadoutCurve curve { get; private set; } = null!;

    public UIClickable button { get; private set; } = null!;

    public HeroDefinition? hero { get; private set; }

    public static LoadoutReplaceEntry Build(Action<LoadoutReplaceEntry> entryClickHandler, Action<LoadoutReplaceEntry> refuse)
    {
        var mark = Marks.Mark(Place.At(0, 2, 36, 36), "sword", Palette.softInk);
        var curve = LoadoutCurve.Build();
        var entry = new LoadoutReplaceEntry
        {
            nameText = Lettering.Name(default, 46, alignment: TextAlignment.MiddleLeft),
            note = Lettering.Plain(default, 34, Palette.softInk),
            classImage = mark.Get<Image>()!, curve = curve.Get<LoadoutCurve>()!,
            nameplate = Place.At(wordsFrom, 8, width - wordsFrom - 24, 56),
            picture = new("Picture", Place.At(8, 8, face, face)), ring = Marks.DashedRing(Place.At(14, 14, face - 12, face - 12)),
        };
        foreach (var part in Portrait.Framed(default, 0)) entry.picture.Add(part);
        entry.portrait = entry.picture.GetBelow<Portrait>(inactive: true)!;
        entry.second = new("Second", Place.At(wordsFrom, 62, width - wordsFrom - 24, 40))
        {
            mark, new SceneObject("Note", Place.At(44, 0, 130, 40)) { entry.note },
        };
        var control = Controls.Control("Entry", Place.At(0, 0, width, height), new ControlLook(), () => entryClickHandler(entry),
            entry.picture, entry.ring, entry.second, new("Name", entry.nameplate) { entry.nameText });
        control.Add(entry);
        control.Add(curve);
        entry.button = control.Get<UIClickable>()!;
        entry.button.disabledClicked += () => refuse(entry);
        return entry;
    }

    public void Show(HeroDefinition? hero)
    {
        this.hero = hero;
        picture.Active = second.Active = hero is not null;
        ring.Active = hero is null;
        nameplate.AnchoredPosition = nameplate.AnchoredPosition with { Y = hero is null ? -height / 2 : -36 };
        button.disabled = hero is { CanFight: false };
        nameText.words = hero?.nameTerm ?? "LOADOUT/CLEAR";
        if (hero is null) return;
        portrait.likeness = Portraits.Of(hero.id);
        classImage.Sprite = Pictures.Named(hero.harbinger!.classIcon);
        note.words = !hero.CanFight ? "BATTLE/BEFORE/RESTS"
            : Profile.campaign is { isVoyage: true } ? hero.ClassLevelTerm()
            : Words.Plain(IntStringCache.GetNumber((int)hero.harbinger.GetVitality()));
    }
}
