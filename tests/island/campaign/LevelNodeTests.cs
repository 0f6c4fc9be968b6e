using Varnhold.Skerrywar;

namespace Tests.Islands;

/// <summary>What a level shows on the map, and who raids it.</summary>
public sealed class LevelNodeTests : WorldTest
{
    readonly Campaign campaign = new() { levels = [.. Enumerable.Range(0, 7).Select(Level)] };

    public LevelNodeTests()
    {
        var map = new SceneObject("Campaign") { campaign };
        foreach (var level in campaign.levels) map.Add(new SceneObject($"{level.index}") { level });
        scene.Add(map);
    }

    static LevelNode Level(int place) => new()
    {
        stepsFromUnlock = place, levelState = new()
        {
            index = place + 1, unlocked = place == 0, stepsFromStart = (byte)place, frontierDepth = (byte)place,
            connections = [.. new[] { place - 1, place + 1 }.Where(static other => other is >= 0 and < 7)],
        },
    };

    void Setup()
    {
        foreach (var level in campaign.levels)
            for (var steps = level.Setup(); steps.MoveNext();) { }
    }

    [Fact]
    public void The_player_sees_what_is_near_and_is_drawn_to_what_he_has_not_won()
    {
        Setup();
        Assert.Equal([true, true, true, false, false, false, false], campaign.levels.Select(static level => level.Visible.isActive));
        var first = campaign.levels[0];
        Assert.True(first.Unlocked.isActive && first.Available.isActive && first.Encouraged.isActive);
        Assert.Equal(1, first.Encouraged.amount);

        first.Played.Activate();
        Assert.True(first.Available.isActive && !first.Encouraged.isActive);
        Assert.Equal(0, first.Encouraged.amount);
        first.BehindFrontier.Activate();
        Assert.False(first.Available.isActive);

        campaign.levels[5].levelState.unlocked = true;    // the sight reaches further late in the campaign
        Setup();
        Assert.True(campaign.levels[3].Visible.isActive && !campaign.levels[4].Visible.isActive);
        Assert.Equal([3], campaign.levels[1].ForwardNeighbours.Select(static next => next.index));
    }

    [Fact]
    public void A_level_tells_once_that_it_can_be_played()
    {
        var (level, told) = (new LevelState(), 0);
        level.onUnlocked += _ => told++;
        level.unlocked = true;
        level.unlocked = true;
        level.unlocked = false;
        Assert.Equal(1, told);
    }

    /// <summary>Long blades come late, so their second look does, too.</summary>
    [Theory]
    [InlineData(VikingType.Sword, 1, 0)]
    [InlineData(VikingType.Sword, 60, 2)]
    [InlineData(VikingType.Sword, 80, 2)]
    [InlineData(VikingType.Twohanded, 40, 0)]
    [InlineData(VikingType.Twohanded, 61, 1)]
    public void Stronger_raiders_look_different(VikingType kind, int strength, int look)
    {
        VikingReference[] looks = [new(), new(), new()];
        var level = campaign.levels[0];
        var state = new LevelState { enemyTypes = { [kind] = strength, [VikingType.Archer] = 1 } };
        level.SetLevelState(state, new Dictionary<VikingType, VikingReference[]>
        {
            [kind] = looks,
        });
        Assert.Same(looks[look], Assert.Single(level.enemyReferences));
    }

    [Fact]
    public void A_raider_gets_his_face_when_the_player_has_met_one_like_him()
    {
        Proto.TablesConfig.LoadAll(Content.Folder);
        var icon = new LevelNodeEnemy { face = new() };
        scene.Add(new SceneObject("Raider", new RectTransform { SizeDelta = new(50) }) { icon, icon.face });
        icon.SetReference(Raiders.references[VikingType.Tank][0]);
        Assert.Equal(80, icon.iconWidth, 1f);
        var save = Profile.StartNewCampaign(1);
        Assert.False(icon.TryShowHeadshot());
        save.AddRaiderSeen(VikingType.Tank);
        Assert.True(icon.TryShowHeadshot() && icon.face.sprite is not null);
        Assert.False(icon.TryShowHeadshot());
        Assert.Equal(icon.iconWidth, icon.face.RectTransform.Rect.Width);

        // After another start only the card about them tells it.
        save = Profile.StartNewCampaign(1);
        Assert.False(save.HasSeenRaider(VikingType.Tank));
        StoredPreferences.SetString(PlayerPrefKey.FirstBattleEnemy, (int)VikingType.Tank, "True");
        Assert.True(save.HasSeenRaider(VikingType.Tank));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 0)]
    [InlineData(2, 1)]
    [InlineData(9, 1)]
    public void A_part_has_the_shape_of_its_level(int level, int shape)
    {
        Mesh[] shapes = [new(), new()];
        var renderer = new MeshRenderer();
        var part = new LevelMesh { meshesByLevel = shapes };
        scene.Add(new SceneObject("Part") { part, renderer });
        part.OnSetLevel(null!, level);
        Assert.Same(shapes[shape], renderer.Mesh);
    }
}
