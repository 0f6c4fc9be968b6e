using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class FigureTests : BattlefieldTest
{
    public FigureTests()
    {
        Assert.True(Screen.Open("Test", 640, 360, offscreen: true));
        var eye = new SceneObject("Camera") { new Camera { Orthographic = true, OrthographicSize = 4, Near = -50, Far = 50 } };
        eye.Transform.Rotation = Maths.Euler(30, 0, 0);
        scene.Add(eye);
        updater.BeginThread();
    }

    public override void Dispose()
    {
        Screen.Close();
        base.Dispose();
    }

    [Fact]
    public void Sixty_soldiers_with_their_shadows_take_few_draw_calls()
    {
        Scenes.First<Camera>()!.Layers = GameLayers.enBodies.mask;
        Frames(2);
        var empty = DrawStatistics.DrawCalls;
        EnglishSquad[] squads = [Recruit(SpotAt(-2, 0), 20), Recruit(SpotAt(0, 0), 20), Recruit(SpotAt(2, 0), 20)];
        Frames(2);
        Assert.InRange(DrawStatistics.DrawCalls - empty, 1, 3);
        squads[1].selectedState.Activate();
        squads[2].hoverState.Activate();
        Frames(60);
        Assert.InRange(DrawStatistics.DrawCalls - empty, 3, 9);
    }

    /// <summary>Draws a picture for people to look at.</summary>
    [Fact]
    public void Everybody_in_a_row()
    {
        Agent[] kinds =
        [
            .. Enum.GetValues<SoldierKind>().Select(static kind => Soldiers.Recruit(kind)), Soldiers.Recruit(isHero: true),
            .. Enum.GetValues<VikingType>().Select(Raiders.Recruit),
        ];
        for (var i = 0; i < kinds.Length; i++)
        {
            var band = Squads.Raiders().CreateSquad(At(i % 7 * 0.55f - 1.65f, 0.5f - i / 7), vikings);
            band.SpawnAgents(kinds[i], 1);
            band.agents[0].SpawnAgent();
            if (i < 6) band.agents[0].spriteAnimator!.SetPartSprite(Banners.Part(Colour.Hex("b28ae8"), Colour.Hex("8660bf")));
        }
        Screen.SetSize(1280, 720);
        Screen.Samples = 8;
        var camera = Scenes.First<Camera>()!;
        camera.OrthographicSize = 1.15f;
        camera.Background = Colour.Hex("a9b070");
        camera.Transform.Position = new(0, 0.35f, 0);
        Frames(3);
        Artifacts.Save(Screen.Capture(), "people/kinds");
        Screen.Samples = 0;
    }

    /// <summary>Most looks are seen on late islands only, where nobody would notice soon that a picture is missing or broken.</summary>
    [Fact]
    public void Raiders_have_all_their_pictures()
    {
        var errors = new List<string>();
        Log.Written += Note;
        foreach (var raider in Raiders.references.Values.SelectMany(static looks => looks)) _ = raider.viking;
        Log.Written -= Note;
        Assert.Empty(errors);

        void Note(LogKind kind, string message, string trace)
        {
            if (kind == LogKind.Error) errors.Add(message);
        }
    }

    [Fact]
    public void A_chosen_squad_lights_up_in_its_heros_colour()
    {
        var squad = Recruit(SpotAt(0, 0), 3);
        var shield = new MeshRenderer(new(), new Material(Shader.Named("plain")));
        squad.agents[1].Object.Add(new SceneObject("Shield") { shield });
        squad.agents[1].GetBelow<AgentSelected>()!.Destroy();
        Frames();
        squad.agents[1].GetOrAddComponent<AgentSelected>();    // this marks the shield as well
        squad.selectedState.Activate();
        Frames(3);
        Assert.InRange(Tint().A, 0.05f, 0.95f);
        Frames(90);
        Assert.True(Tint().Near(squad.hero!.color));

        var drawn = new PropertyBlock();
        shield.GetProperties(drawn);
        Assert.True(drawn.GetColour("_SelectionColor").Near(squad.hero.color));
        squad.selectedState.Deactivate();
        Frames(90);
        Assert.True(Tint().Near(Colour.Clear));

        Colour Tint() => squad.agents[1].spriteAnimator!.propertyBlock.GetColour("_SelectionColor");
    }

    [Fact]
    public void Who_grows_is_drawn_larger_with_all_he_carries()
    {
        var agent = Recruit(SpotAt(0, 0), 2).agents[1];
        Frames(2);
        var before = Heights();
        agent.SetScale(1.5f);
        Assert.All(Heights(), (height, i) => Assert.Equal(1.5f * before[i], height, 1e-4f));

        float[] Heights() => [.. agent.AllBelow<BatchedSprite>().Select(static s => s.GetBelow<MeshRenderer>()!.Mesh!.Vertices[2].Uv1.Y)];
    }

    [Fact]
    public void Who_was_thrown_stands_upright_again_however_he_was_turned()
    {
        var agent = Recruit(SpotAt(0, 0), 2).agents[1];
        var figure = agent.Object.Child("Figure")!.Transform;
        for (var turn = 0.1f; turn < 1; turn += 0.2f)
        {
            agent.animator.Play("Ragdoll", turn);
            agent.animator.Advance(0);
            Assert.InRange(figure.Up.Y, -1, 0.9f);
            agent.animator.Play("Rise", 0);
            agent.animator.Advance(0);
            Assert.Equal(1, figure.Up.Y, 1e-4f);
        }
    }

    /// <summary>The animator is told how far the shield is up, and how steeply it points upwards.</summary>
    [Theory]
    [InlineData(0, 0, "body")]
    [InlineData(1, 0.2f, "cover")]
    [InlineData(1, 0.8f, "roof")]
    public void A_raised_shield_is_seen(float raised, float upwards, string pose)
    {
        foreach (var kind in (Agent[])[Soldiers.Recruit(SoldierKind.shieldbearer), Raiders.Recruit(VikingType.SwordShield)])
        {
            scene.Add(kind.Object);
            var animator = kind.Get<Animator>()!;
            animator.Set(Animator.Id("Shield"), raised);
            animator.Set(Animator.Id("ShieldUp"), upwards);
            animator.Advance(0.1f);
            animator.Advance(0.1f);
            Assert.EndsWith("." + pose, kind.GetBelow<SpriteAnimator>()!.animatedSprite!.Name);
        }
    }

    [Fact]
    public void Who_is_hit_bends_away_from_the_blow_and_straightens_up()
    {
        var agent = Recruit(SpotAt(0, 0), 2).agents[1];
        Frames(2);
        var picture = agent.Object.Child("Figure/Picture")!.Transform;
        agent.DealDamage(new(0.1f, 1, 0, 0, Vector3.UnitX, agent.GetCentre(), null, null, "", null));
        Frames();
        Assert.InRange(picture.Up.X, 0.2f, 0.6f);
        Frames(60);
        Assert.Equal(0, picture.Up.X, 1e-4f);
    }

    [Fact]
    public void A_part_is_told_by_its_place_in_256ths()
    {
        var sprite = Recruit(SpotAt(0, 0), 2).agents[1].spriteAnimator!;
        sprite.color = new(0.9f, 0.9f, 0.25f, 0.5f);
        var key = sprite.GetBatchKey();
        sprite.SetPartSprite(new(new Texture(1024, 1024), new(512, 256, 64, 64), new(0.5f)));
        Assert.Equal(new Colour32(64, 128, 63, 127), (Colour32)sprite.color);
        Assert.NotEqual(key, sprite.GetBatchKey());

        key = sprite.GetBatchKey();
        sprite.animatedSprite = new(new Texture(8, 8));
        Assert.NotEqual(key, sprite.GetBatchKey());

        sprite.SetPartSprite(null);
        Assert.Equal(1024, sprite.partTexture!.Width);
        sprite.SetPartSprite(new(new Texture(64, 64)));
        Assert.Equal((0, 0), (((Colour32)sprite.color).R, ((Colour32)sprite.color).G));
        Assert.Single(complaints, static c => c.Contains("256 pixels"));
    }

    [Fact]
    public void Things_of_a_soldier_have_the_colour_of_his_clothes()
    {
        var agent = Recruit(SpotAt(0, 0), 2).agents[1];
        var cloth = Colour.Hex("4f9ade");
        agent.spriteAnimator!.SetPartSprite(Banners.Part(cloth, Colour.Black));
        var shape = new Mesh();
        shape.Add(new(default));
        var shield = new MeshRenderer(shape, new Material(Shader.Named("plain")));
        var painter = new BodyColoredMesh();
        agent.Object.Add(new SceneObject("Shield") { shield, painter });
        painter.UpdateVisuals();
        painter.UpdateVisuals();
        Assert.True(painter.bodyColor.Near(cloth));
        Assert.Equal((cloth, Colour32.White), ((Colour)shield.Mesh!.Vertices[0].Colour, shape.Vertices[0].Colour));
    }

    [Fact]
    public void Each_soldier_gets_one_of_several_shapes()
    {
        var agent = Recruit(SpotAt(0, 0), 2).agents[1];
        Mesh[] shapes = [new(), new(), new()];
        var shown = new MeshRenderer(shapes[0], new Material(Shader.Named("plain")));
        var part = new RandomMesh { meshes = shapes };
        agent.Object.Add(new SceneObject("Bead") { shown, part });
        var seen = new HashSet<Mesh>();
        for (var i = 0; i < 60; i++)
        {
            ((IAgentSetup)part).Setup(agent);
            seen.Add(shown.Mesh!);
        }
        Assert.Equal(shapes.ToHashSet(), seen);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 0)]
    [InlineData(3, 2)]
    [InlineData(9, 2)]
    public void Levels_have_pictures_of_their_own(int level, int expected)
    {
        var pictures = Enumerable.Range(0, 3).Select(static _ => new Sprite(Texture.White)).ToList();
        var rank = new LevelSprite { levelSprites = pictures };
        scene.Add(new SceneObject("Rank") { new SpriteRenderer(), rank });
        rank.OnSetLevel(new(), level);
        Assert.Same(pictures[expected], rank.Get<SpriteRenderer>()!.Sprite);
    }
}
