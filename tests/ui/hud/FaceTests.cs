using Proto;
using Tests.Game;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class FaceTests(OpenedIsland island) : IClassFixture<OpenedIsland>
{
    [Fact]
    public void Faces_over_squads_that_stand_close_together_make_room()
    {
        var spots = IslandGameplayManager.Instance.currentIsland.Target!.navSpotter.spots;
        var squads = SquadSelector.Instance.squads.Cast<EnglishSquad>().ToList();
        var middle = spots.First(static spot => !spot.HasController());
        var near = spots.OrderBy(spot => Vector3.Distance(spot.Transform.Position, middle.Transform.Position)).ToList();
        for (var i = 0; i < squads.Count; i++) squads[i].navSpotController.MoveTo(near[i], drawRoute: false);
        island.play.Seconds(20);
        var (limiter, height) = (LevelCamera.Instance.Get<CameraLimiter>()!, LevelCamera.Instance.ViewHeight);
        (limiter.Enabled, LevelCamera.Instance.ViewHeight) = (false, 2 * height);    // from so far off, all squads are in one place
        island.play.Seconds(1);
        var faces = Scenes.Every<BattleHudIconCell>().Where(static face => face.Object.ActiveInScene).ToList();
        Assert.Equal(squads.Count, faces.Count);
        foreach (var (one, other) in faces.SelectMany((one, i) => faces.Skip(i + 1).Select(other => (one, other))))
            Assert.True(Vector3.Distance(one.Transform.LocalPosition, other.Transform.LocalPosition) > BattleHudIconCell.size * one.Scale);
        (limiter.Enabled, LevelCamera.Instance.ViewHeight) = (true, height);
        island.play.Until(() => !faces.Exists(HidesFlag), seconds: 10);    // flags flutter, and faces follow them

        bool HidesFlag(BattleHudIconCell face) =>
            faces.Exists(other => other.flagArea.Contains(face.Transform.LocalPosition.XY() + face.ToMiddle));
    }

    [Fact]
    public void Faces_of_squads_that_land_later_are_as_large_as_the_view_asks()
    {
        var faces = Scenes.Every<BattleHudIconManager>().Single();
        faces.OnViewSliderChanged(0);
        var small = Sizes().ToList();
        faces.OnViewSliderChanged(1);
        faces.OnWipe(IslandGameplayManager.Instance.currentIsland.Target!);
        faces.OnViewSliderChanged(0);
        foreach (var squad in SquadSelector.Instance.squads.Cast<EnglishSquad>()) faces.AddCell(squad);
        Assert.Equal(small, Sizes());

        static IEnumerable<Vector3> Sizes() => Scenes.Every<BattleHudIconCell>()
            .Where(static face => face.Object.ActiveInScene).Select(static face => face.Transform.LocalScale);
    }

    [Fact]
    public void Morale_can_be_read_beside_a_hero_whose_cloth_has_dark_letters()
    {
        var dark = HeroInfo.Instance._table.First(static row => !Portraits.Of(row.number).cloth.letters.Equals(Palette.paper)).number;
        var squad = (EnglishSquad)SquadSelector.Instance.squads[0];
        var face = Scenes.Every<HeroVitalityIconCell>().First(cell => cell.head.likeness.Equals(Portraits.Of(squad.hero!.id)));
        var hero = squad.hero!.harbinger;
        squad.hero.harbinger = HarbingerData.CreateDisplay(dark);
        face.Setup(squad);
        Assert.Equal(Palette.paper, face.moraleText.Colour);
        squad.hero.harbinger = hero;
        face.Setup(squad);
    }

    [Fact]
    public void The_title_of_an_island_with_a_long_name_ends_before_the_coins()
    {
        var name = Scenes.Every<IslandTitle>().Single().islandNameText;
        var (words, sign) = (name.words, (RectTransform)name.Object.Parent!.Transform);
        var coins = (RectTransform)Scenes.Every<BattleShowInfoUI>().Single().coinText.Object.Parent!.Transform;
        name.words = Words.Plain(new string('W', 22));
        island.play.Frames(5);
        Assert.InRange(sign.GetWorldRect().Max.X, sign.GetWorldRect().Min.X, coins.GetWorldRect().Min.X);
        Assert.True(Scenes.Every<ShipTally>().Single().Get<RowLayout>()!.Spacing >= 0, "Ships hide each other");
        name.words = words;
        island.play.Frames(2);
    }

    [Fact]
    public void A_star_breaks_when_it_is_lost_and_not_before()
    {
        const int oneSquadAtMost = 21;
        var (info, land) = (Scenes.Every<BattleShowInfoUI>().Single(), IslandGameplayManager.Instance.currentIsland.Target!);
        var conditions = LevelInfo.Instance.Find(land.levelNode.levelState.StoryID)!.StarConditions;
        var own = conditions[1];
        Assert.Equal([false, true], Lose(oneSquadAtMost));
        Assert.Equal([true, true], Lose(own));
        info.heroStar.Rearm(0);

        bool[] Lose(int condition)
        {
            conditions[1] = condition;
            info.OnWipe(land);
            info.OnSetup(land);
            return [Breaks(), Breaks()];
        }

        bool Breaks()
        {
            info.heroStar.Play(static () => default);
            return info.heroStar.Object.Active;
        }
    }

    [Fact]
    public void The_zoom_scale_obeys_whoever_holds_it_for_as_long_as_he_likes()
    {
        var (scale, zoomer) = (Scenes.Every<BattleShowInfoUI>().Single().zoomSlider, LevelCamera.Instance.Get<CameraZoomer>()!);
        var width = LevelCamera.Instance.GetViewWidth();
        zoomer.ZoomTo(width / 2);
        island.play.Seconds(0.2);    // the scale is there, and the view still on its way
        InputQueue.MoveMouse(On(0.2f));
        island.play.Frames();
        InputQueue.Press(PointerButton.Left);
        island.play.Frames();
        InputQueue.MoveMouse(On(0.2f) - new Vector2(0, 40));    // off the scale
        island.play.Seconds(2);
        Assert.Equal(0.2f, scale.Value, 0.05f);
        InputQueue.MoveMouse(On(0.6f));
        island.play.Frames(2);
        InputQueue.Release(PointerButton.Left);
        island.play.Frames(2);
        Assert.Equal(0.6f, scale.Value, 0.05f);
        zoomer.ZoomTo(width);
        island.play.Seconds(2);

        Vector2 On(float share)
        {
            var place = (RectTransform)scale.Transform;
            return place.TransformPoint(new(place.Rect.X + share * place.Rect.Width, place.Rect.Centre.Y, 0)).XY();
        }
    }

    /// <summary>The pause menu lies over a picture of the island that doesn't move.</summary>
    [Fact]
    public void A_zoom_scale_that_is_still_held_in_a_pause_leaves_the_view_as_it_is()
    {
        var (view, pauser) = (LevelCamera.Instance, IslandGameplayManager.Instance.levelPauser);
        var (before, knob) = (view.GetViewWidth(), Scenes.Every<BattleShowInfoUI>().Single().zoomSlider.Knob!);
        view.Get<CameraZoomer>()!.ZoomTo(before / 2);
        island.play.Seconds(0.5);
        var place = knob.TransformPoint(knob.Rect.Centre.WithZ()).XY();
        InputQueue.MoveMouse(place);
        island.play.Frames();
        InputQueue.Press(PointerButton.Left);
        Pull(10);
        var width = view.GetViewWidth();
        Assert.NotEqual(before / 2, width, 0.01f);
        pauser.SetPaused(true);
        Pull(20);
        Assert.Equal(width, view.GetViewWidth());
        pauser.Release();
        Pull(30);
        Assert.NotEqual(width, view.GetViewWidth(), 0.01f);
        InputQueue.Release(PointerButton.Left);
        view.Get<CameraZoomer>()!.ZoomTo(before);
        island.play.Seconds(2);

        void Pull(float way)
        {
            InputQueue.MoveMouse(place - new Vector2(way, 0));
            island.play.Frames(2);
        }
    }

    [Fact]
    public void The_wheel_goes_on_turning_the_view_nearer_where_the_zoom_scale_appears()
    {
        var (scale, view) = (Scenes.Every<BattleShowInfoUI>().Single().zoomSlider, LevelCamera.Instance);
        var (zoomer, width, yaw, place) = (view.Get<CameraZoomer>()!, view.GetViewWidth(), view.Yaw, view.PanPosition);
        foreach (var isDragged in (bool[])[false, true])
        {
            InputQueue.MoveMouse(new(Screen.Width / 2, Screen.Height / 2));
            island.play.Frames(2);
            if (isDragged) InputQueue.Press(PointerButton.Left);
            island.play.Frames(2);
            InputQueue.MoveMouse(((RectTransform)scale.Transform).GetWorldRect().Centre);
            island.play.Frames(2);
            for (var notch = 0; notch < 4; notch++)
            {
                InputQueue.TurnWheel(new(0, 1));
                island.play.Seconds(0.3);
            }
            Assert.Equal(width / MathF.Pow(zoomer.steppedMovementExponent, 4), view.GetViewWidth(), 0.02f);
            InputQueue.Release(PointerButton.Left);
            zoomer.ZoomTo(width);
            island.play.Seconds(2);
        }

        // Another sign beside it: the view comes nearer to what is at the pointer's height
        InputQueue.MoveMouse(((RectTransform)scale.Object.Parent!.Child("Coins")!.Transform).GetWorldRect().Centre);
        island.play.Frames(2);
        InputQueue.TurnWheel(new(0, 1));
        island.play.Frames(2);
        Assert.Equal(Controllers.Mouse.Position.Y / Screen.Height, zoomer.towards, 0.01f);
        zoomer.ZoomTo(width);
        island.play.Seconds(2);
        (view.Yaw, view.PanPosition) = (yaw, place);
    }

    [Fact]
    public void A_face_steps_aside_for_people_behind_it_and_comes_back()
    {
        island.play.Until(static () => Scenes.Every<BattleHudIconCell>().Any(static face => face.IsSeen));
        var face = Scenes.Every<BattleHudIconCell>().First(static face => face.IsSeen);
        face.Follow();
        var (place, person) = (face.wantedPlace, face.wantedPlace + face.ToMiddle);
        face.KeepOffPeople([person, person, person]);
        var radius = face.ToMiddle.Y;
        Assert.False(Rect.Between(face.wantedPlace - new Vector2(radius, 0), face.wantedPlace + new Vector2(radius, 2 * radius))
            .Contains(person));
        face.Follow();
        face.KeepOffPeople([]);
        Assert.Equal(place, face.wantedPlace);
    }

    [Fact]
    public void A_face_does_not_swing_to_and_fro_where_it_only_just_fits_between_flags()
    {
        var (manager, face) = (Scenes.Every<BattleHudIconManager>().Single(), Scenes.Every<BattleHudIconCell>().First());
        manager.Enabled = false;
        face.Follow();
        var (gap, places) = (face.wantedPlace, new List<float>());
        for (var frame = 0; frame < 120; frame++)
        {
            face.wantedPlace = gap + new Vector2(frame / 15 % 2 * 60, 0);    // to the next gap and back, as the flags flutter
            face.Arrive(0.1f);
            if (frame >= 90) places.Add(face.Transform.LocalPosition.X);
            island.play.Frames();
        }
        Assert.InRange(places.Max() - places.Min(), 0, 5);
        manager.Enabled = true;
    }

    [Fact]
    public void In_a_fight_one_sees_the_face_of_a_squad_in_danger_and_no_other()
    {
        var squad = (EnglishSquad)SquadSelector.Instance.squads[0];
        var face = Scenes.Every<BattleHudIconCell>().Single(face => face.squad == squad);
        var place = squad.HeroAgent!.navPos;
        var band = Squads.Raiders().CreateSquad(place, squad.faction.enemy!);
        band.CreateAgent(Raiders.Recruit(VikingType.Sword), place).SpawnAgent();
        foreach (var agent in squad.agents.Concat(band.agents)) agent.canDie = static () => false;
        island.play.Until(() => !face.IsSeen, seconds: 10);
        foreach (var soldier in squad.agents.Skip(4).ToList()) soldier.LeaveSquad();
        island.play.Seconds(4);
        Assert.True(face.IsSeen);
        foreach (var raider in band.agents.ToList()) raider.Despawn();
    }
}
