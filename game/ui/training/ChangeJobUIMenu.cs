using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>The new class of a hero: a card that greets him in it, and says whom it beats.</summary>
public sealed class ChangeJobUIMenu : UIScreen
{
    const float width = 1160, height = 950, disc = 176, raider = 120;

    readonly Label nowName = Lettering.Name(default, Lettering.islandName), m_NowJobDesc = Lettering.Story(default);
    readonly Label m_LastJobDesc = Lettering.Story(default, 28);
    Image m_LastJobIcon = null!, m_NowJobIcon = null!, m_NowJobIcon1 = null!;
    Rows<Face> iconPool = null!;
    PeopleRow people = null!;

    /// <summary>A kind of raiders whom the class beats.</summary>
    sealed class Face : Component
    {
        public static Face Make()
        {
            var face = new Face();
            Marks.Icon(new() { SizeDelta = new(raider) }, "person").Add(face);
            return face;
        }
    }

    public static SceneObject Build()
    {
        var menu = new ChangeJobUIMenu { _wantsBackButton = false };
        var faces = new SceneObject("Raiders", Place.AcrossTop(60, 508, raider)) { new RowLayout { Spacing = 20, Alignment = new(0.5f) } };
        menu.iconPool = new(faces, Face.Make);
        menu.m_NowJobDesc.Alignment = TextAlignment.UpperCentre;
        (menu.m_LastJobDesc.Alignment, menu.m_LastJobDesc.BestFit, menu.m_LastJobDesc.SmallestSize) = (TextAlignment.MiddleRight, true, 22);
        SceneObject last = Disc(-150, 130, out menu.m_LastJobIcon), now = Disc(130, disc, out menu.m_NowJobIcon);
        var way = new SimplerCurve
        {
            connection0 = new((RectTransform)last.Transform, new(0.9f, 0.5f)),
            connection1 = new((RectTransform)now.Transform, new(0.1f, 0.5f)),
            width = 34, Colour = Palette.shadedPaper, CatchesPointer = false,
        };
        var row = PeopleRow.Build(out menu.people);
        ((RectTransform)row.Transform).AnchoredPosition = new(0, 186);
        var ground = Marks.Mark(Place.InMiddle(420, 420, up: -10), "helmet", Palette.shadedPaper.WithAlpha(0.55f));    // behind all words
        menu.m_NowJobIcon1 = ground.Get<Image>()!;
        return Screens.Dialog("New class", menu, new(width, height), ground,
            new("Way", FromTop(-20, 40)) { way }, last, now,
            Marks.Mark(FromTop(-24, 56, turn: 180), "arrow", Palette.softInk),
            new("Before", Place.At(48, 70, width / 2 - 150 - 130 / 2 - 48 - 24, 150)) { menu.m_LastJobDesc },
            new("Name", Place.AcrossTop(60, 250, 80)) { menu.nowName },
            new("Description", Place.AcrossTop(120, 334, 110)) { menu.m_NowJobDesc },
            new("Against", Place.AcrossTop(60, 450, 50))
            {
                Lettering.Plain("HEROES/GOOD_AGAINST", Lettering.note, Palette.softInk, TextAlignment.MiddleCentre),
            },
            faces, row,
            Controls.Button("Good", RectTransform.At(new(0.5f, 0), new(420, 112), new(0, 48)),
                "UI/COMMON/OK", menu.CloseMenu, leads: true));
    }

    static SceneObject Disc(float aside, float size, out Image icon)
    {
        var mark = Marks.Mark(new() { SizeDelta = new(size * 0.6f) }, "helmet");
        icon = mark.Get<Image>()!;
        return new("Class", FromTop(aside, size))
        {
            new RoundedBox { Radius = RoundedBox.Round, Colour = Palette.shadedPaper }, mark,
        };
    }

    /// <summary>A place in the row of both classes.</summary>
    static RectTransform FromTop(float aside, float size, float turn = 0) => new()
    {
        AnchorMin = new(0.5f, 1), AnchorMax = new(0.5f, 1), AnchoredPosition = new(aside, -140),
        SizeDelta = new(size), LocalEuler = new(0, 0, turn),
    };

    /// <param name="hero">Who has the new class by now.</param>
    public void Show(int oldJob, int oldLevel, HarbingerData hero)
    {
        var (newJob, newLevel) = ((int)hero.classJob, hero.classLevel);
        var now = Lessons.LevelOf(newJob, newLevel)!;
        m_LastJobIcon.Sprite = Pictures.Named(Lessons.LevelOf(oldJob, oldLevel)?.ArmsIcon ?? "helmet");
        m_NowJobIcon.Sprite = m_NowJobIcon1.Sprite = Pictures.Named(now.ArmsIcon);
        var job = ClassJobInfo.Instance.Find(newJob)!;
        (nowName.words, m_NowJobDesc.words) = (job.NameKey, job.DescKey);
        m_LastJobDesc.words = ClassJobInfo.Instance.Find(oldJob)?.DescKey ?? "";
        iconPool.Show(now.RestraintEnemy, static raider => raider,
            static (face, raider) => face.Get<Image>()!.Sprite = Pictures.Named(MonsterInfo.Instance.Find(raider)!.Body_Icon));
        OpenMenu();
        people.Show(hero);
    }
}
