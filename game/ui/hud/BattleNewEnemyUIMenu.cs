using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>A new raider: introduces a kind that the player meets for the first time. The battle waits meanwhile.</summary>
public sealed class BattleNewEnemyUIMenu : UIScreen
{
    const float width = 1160, height = 720, weaknessSize = 96;

    public Image m_EnemyLittleIcon = null!, m_EnemyBodyIcon = null!;
    public Label m_EnemyName = null!, m_EnemyDesc = null!;
    public SceneObject m_LayOut = null!;

    readonly Queue<int> coming = new();

    public static SceneObject Build()
    {
        const float left = 480, inset = Panels.largeInset;
        var menu = new BattleNewEnemyUIMenu
        {
            _wantsBackButton = false,
            m_EnemyLittleIcon = new Picture(), m_EnemyBodyIcon = new Picture(),
            m_EnemyName = Lettering.Name(default, 60, alignment: TextAlignment.MiddleLeft),
            m_EnemyDesc = Lettering.Story(default, Lettering.note),
            m_LayOut = new("Helps", new RectTransform { SizeDelta = new(0, weaknessSize) })
            {
                new RowLayout { Spacing = 20, Alignment = new(0, 0.5f) },
            },
        };
        var card = Screens.Dialog("New raider", menu, new(width, height),
            new("Ground", Place.At(inset, inset, 360, 460)) { new RoundedBox { Radius = Panels.smallRadius, Colour = Palette.raiders } },
            new("Body", Place.At(inset + 10, inset + 60, 340, 340)) { menu.m_EnemyBodyIcon },
            new("Face", Place.At(inset + 276, inset + 376, 108, 108))
            {
                menu.m_EnemyLittleIcon,
                new SceneObject("Rim", Place.All())
                {
                    new RoundedBox { Radius = RoundedBox.Round, Colour = Colour.Clear, Line = 5, LineColour = Palette.ink },
                },
            },
            new("Title", Place.At(left, 56, width - left - inset, 50))
            {
                Lettering.Plain("BATTLE/NEW_RAIDER", Lettering.note, Palette.softInk),
            },
            new("Name", Place.At(left, 104, width - left - inset, 76)) { menu.m_EnemyName },
            new("Story", Place.At(left, 196, width - left - inset, 350))
            {
                // Some languages need twice as many lines as others.
                new ColumnLayout { Spacing = 12, StretchesWidth = true }, new SceneObject("Text", new RectTransform()) { menu.m_EnemyDesc },
                new SceneObject("Help", new RectTransform { SizeDelta = new(0, 50) })
                {
                    Lettering.Plain("BATTLE/NEW_RAIDER/WEAKNESS", Lettering.note, Palette.softInk),
                },
                menu.m_LayOut,
            },
            Controls.Button("Sure", Place.AtBottomRight(inset, 44, 320, 112), "BATTLE/NEW_RAIDER/OKAY", menu.OnSureBtnClick, leads: true,
                size: Lettering.mainButton));
        var beside = Screens.Beside(menu.OnSureBtnClick);
        card.Add(beside);
        beside.SiblingIndex = 1;    // between the dimmed battle and the card
        return card;
    }

    static bool IsKnown(int monsterId) => StoredPreferences.GetString(PlayerPrefKey.FirstBattleEnemy, monsterId) != "";

    /// <summary>Shows one card after the other for those raiders of a battle whom the player doesn't know yet.</summary>
    public void ShowNewOnes(IEnumerable<VikingReference> raiders)
    {
        coming.Clear();
        if (CinematicCamera.IsCinematicActive) return;    // nobody would see the cards, and the battle would wait
        foreach (var raider in raiders)
            if (!IsKnown((int)raider.kind)) coming.Enqueue((int)raider.kind);
        ShowNext();
    }

    void ShowNext()
    {
        if (coming.TryDequeue(out var next)) ShowEnemy(next);
    }

    public void ShowEnemy(int monsterId)
    {
        if (MonsterInfo.Instance.Find(monsterId) is not { } row)
        {
            LoggerHelper.Error($"The table of raiders has no kind {monsterId}");
            return;
        }
        LevelPauser.Instance.PlayPauseFeedback(true, withSound: true);
        TimeManager.SetTimeScale(this, 0);
        StoredPreferences.SetString(PlayerPrefKey.FirstBattleEnemy, monsterId, "True");
        (m_EnemyLittleIcon.Sprite, m_EnemyBodyIcon.Sprite) = (Pictures.Named(row.Small_Icon), Pictures.Named(row.Body_Icon));
        (m_EnemyName.words, m_EnemyDesc.words) = (row.NameKey, row.DescKey);
        foreach (var classLevel in row.Weakness)
            if (ClassLevelInfo.Instance.Find(classLevel) is { } helps) m_LayOut.Add(Helper(helps.ArmsIcon));
        Settle();
        OpenMenu();
    }

    static SceneObject Helper(string picture) => new("Class", new RectTransform { SizeDelta = new(weaknessSize) })
    {
        Panels.Cell(), Marks.Mark(Place.All(14), picture),
    };

    public void OnSureBtnClick()
    {
        LevelPauser.Instance.PlayPauseFeedback(false, withSound: true);
        CloseMenu();
        ShowNext();
    }

    /// <summary>Lets the battle go on, whoever closes the card.</summary>
    public override void CloseMenu()
    {
        foreach (var icon in m_LayOut.Children.ToArray()) icon.Destroy();
        TimeManager.ClearTimeScale(this);
        base.CloseMenu();
    }

    public override bool OnBack()
    {
        OnSureBtnClick();
        return true;
    }
}
