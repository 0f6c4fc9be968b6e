using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.RaidGeneration;
using Varnhold.Skerrywar.UI;

namespace Tests.Battle;

/// <summary>A squad takes an empty ship and leaves the island.</summary>
public sealed class EvacuationTests
{
    [Fact]
    public void It_boards_a_ship_that_is_empty_and_large_enough()
    {
        using var play = Play.OnIsland(level: 2, hasRaiders: true);
        var squad = (EnglishSquad)SquadSelector.Instance.squads[0];
        var away = squad.upgradeManager.FindUpgrade<EvacuateAbility>()!;
        SquadSelector.Instance.SelectSquad(squad, playSound: false);
        away.focusState.Activate();
        play.Frames(5);
        Assert.Equal("UPGRADES/COMMON/TOOLTIPS/FLEE_NO_SHIPS", away.GetNotificationTerm());
        SquadSelector.Instance.SelectSquad(null, playSound: false);

        var place = FirstEmptyShip(play, away.island);
        foreach (var soldier in squad.agents.Skip(3).ToList()) soldier.LeaveSquad();
        Assert.True(place.IsAvailable(0.05f));

        // The player chooses the ship by the button that has come with it.
        SquadSelector.Instance.SelectSquad(squad, playSound: false);
        play.Frames(10);
        Scenes.Every<ActiveAbilityButton>().Single(button => button.Ability == away && button.Object.ActiveInScene).Press();
        play.Seconds(0.5);
        Screen.SetSize(960, 540);
        play.Save("evacuation");
        play.Click(LevelCamera.Instance.Camera.WorldToScreen(place.IconPoint).XY());
        Assert.Equal((EvacuationState.Requested, squad), (away.evacuationState, place.squad));

        // Another order calls the squad back, as long as nobody is aboard.
        squad.navSpotController.MoveTo(away.island.navSpotter.spots.First(static spot => !spot.HasController()), drawRoute: false);
        Assert.Equal((EvacuationState.None, null), (away.evacuationState, place.squad));
        away.Evacuate(place);
        Assert.False(place.IsAvailable(0));
        SquadSelector.Instance.SelectSquad(squad, playSound: false);
        play.Frames(10);
        Assert.Equal("UPGRADES/COMMON/TOOLTIPS/ABILITY_IN_USE", away.GetNotificationTerm());    // its ship lies there, after all
        SquadSelector.Instance.SelectSquad(null, playSound: false);
        play.Until(() => away.HasLeft, seconds: 120, frame: 0.03);
        Assert.Equal((false, 3), (squad.CanTakeOrders, place.BoardedCount));
        play.Until(() => away.evacuationState == EvacuationState.Completed, seconds: 120, frame: 0.05);

        // Once nobody else is left on the island, the battle is over.
        play.Seconds(5);
        Assert.DoesNotContain(Scenes.Every<BattleHudIconCell>(), cell => cell.squad == squad && cell.Object.ActiveInScene);
        var portrait = Scenes.Every<HeroVitalityIconCell>().First(cell => cell.head.likeness.Equals(Portraits.Of(squad.hero!.id)));
        Assert.True(portrait.GetBelow<UIClickable>()!.disabled);
        Assert.True(squad.IsHeroAlive);
        foreach (var other in SquadSelector.Instance.squads.ToList())
            if (other != squad)
                foreach (var soldier in other.agents.ToList()) soldier.Despawn();
        play.WaitFor(static () => IslandGameplayManager.Instance.endOfLevel.Result == LevelResult.Fled);
        play.Until(static () => IslandGameplayManager.Instance.islandStateTree.resultButtonsState.IsActive);
        var fates = Scenes.Every<EndLevelHeroPerformanceUI>().Select(static row => (row.hero!.id, row.survived, row.extraInfoText.Value));
        Assert.Contains((squad.hero!.id, false, "got away"), fates);
    }

    /// <summary>Waits for the first ship to land, and takes its raiders away, who are not part of these tests.</summary>
    static SquadEvacuationLocation FirstEmptyShip(Play play, Island island)
    {
        SquadEvacuationLocation? place = null;
        play.Until(() =>
        {
            foreach (var raider in island.enemyFaction.agents.Where(static a => a.navPos.hasIsland).ToList()) raider.Despawn();
            var ships = island.AllBelow<Landing>().Select(static landing => landing.ship).OfType<Longship>();
            place = ships.Select(static ship => ship.Get<SquadEvacuationLocation>()!).FirstOrDefault(static place => place.IsAvailable(0));
            return place is not null;
        }, seconds: 400, frame: 0.05);
        return place!;
    }

    /// <summary>Lets what is left of a squad go to the first ship that it can take.</summary>
    static (EnglishSquad Squad, EvacuateAbility Away, SquadEvacuationLocation Place) SendAboard(Play play, int people)
    {
        var squad = (EnglishSquad)SquadSelector.Instance.squads[0];
        var away = squad.upgradeManager.FindUpgrade<EvacuateAbility>()!;
        var place = FirstEmptyShip(play, away.island);
        foreach (var soldier in squad.agents.Skip(people).ToList()) soldier.LeaveSquad();
        away.Evacuate(place);
        return (squad, away, place);
    }

    [Fact]
    public void Who_is_about_to_choose_a_ship_hears_that_it_has_cast_off()
    {
        using var play = Play.OnIsland(level: 2, hasRaiders: true);
        var squad = (EnglishSquad)SquadSelector.Instance.squads[0];
        var away = squad.upgradeManager.FindUpgrade<EvacuateAbility>()!;
        foreach (var soldier in squad.agents.Skip(3).ToList()) soldier.LeaveSquad();
        var place = FirstEmptyShip(play, away.island);
        SquadSelector.Instance.SelectSquad(squad, playSound: false);
        play.Frames(10);
        Scenes.Every<ActiveAbilityButton>().Single(button => button.Ability == away && button.Object.ActiveInScene).Press();
        play.Seconds(0.5);
        place.ship.Depart();
        play.Seconds(0.5);
        Assert.Contains(Scenes.Every<IslandUINotification>(), static notice => notice.Term == EvacuateAbility.noShips);
    }

    [Fact]
    public void A_hero_who_thinks_better_of_leaving_alone_is_protected_again_by_new_soldiers()
    {
        using var play = Play.OnIsland(level: 2, hasRaiders: true);
        var (squad, away, _) = SendAboard(play, people: 1);
        play.Frames(5);
        squad.navSpotController.MoveTo(away.island.navSpotter.spots.First(static spot => !spot.HasController()), drawRoute: false);
        Assert.Equal(EvacuationState.None, away.evacuationState);
        Assert.False(squad.standard!.IsProtected);
        away.island.village.houses[0].Get<SquadReplenishLocation>()!.FillInstantly(squad, 2);
        Assert.True(squad.standard.IsProtected);
    }

    [Fact]
    public void A_ship_whose_squad_loses_its_hero_on_the_beach_is_free_for_others()
    {
        using var play = Play.OnIsland(level: 2, hasRaiders: true);
        var (squad, away, place) = SendAboard(play, people: 3);
        var hero = squad.HeroAgent!;
        hero.baseSpeed *= 0.5f;    // his soldiers are there first
        play.Until(() => place.BoardedCount > 0 && !place.IsBoarded(hero), seconds: 60, frame: 0.03);
        hero.Despawn();
        play.Seconds(1);
        Assert.Equal((EvacuationState.None, false), (away.evacuationState, away.IsActive));
        Assert.True(place.IsAvailable(0));
        Assert.All(squad.agents, static soldier => Assert.True(soldier.navPos.hasIsland));
    }

    [Fact]
    public void Nobody_flees_from_an_island_that_is_saved_meanwhile()
    {
        using var play = Play.OnIsland(level: 2, hasRaiders: true);
        var (squad, away, place) = SendAboard(play, people: 3);
        play.Until(() => place.BoardedCount > 0, seconds: 60, frame: 0.03);
        var end = IslandGameplayManager.Instance.endOfLevel;
        Scenes.First<RaidDriver>(inactive: true)?.Destroy();
        foreach (var raider in away.island.enemyFaction.agents.ToList()) raider.Despawn();
        end.resultReported = true;    // but the server takes its time
        play.Seconds(8);
        Assert.False(squad.HasLeft);
        end.ReportWon();
        play.WaitFor(() => end.Result == LevelResult.Won);
        play.Seconds(6);
        Assert.False(squad.HasLeft);
        Assert.All(squad.agents, static soldier => Assert.True(soldier.navPos.hasIsland));
    }
}
