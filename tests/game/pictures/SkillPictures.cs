using Proto;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.HeroGeneration;

namespace Tests.Game;

/// <summary>Each skill from aiming to its effect, as the player has it, for people to look at: <c>artifacts/skills/….png</c>.</summary>
public sealed class SkillPictures : IslandPictures
{
    const int width = 640, height = 480, moments = 6;

    public SkillPictures() : base(width, height, samples: 4) => Chance.Main.Seed(3);

    [Fact]
    public void From_aiming_to_the_effect()
    {
        Show<ArcheryFocusAbility>("volley", 0.42f, 5);
        Show<PlungeAttackAbility>("leap", 0.25f, 3.6f);
        Show<PikeChargeAbility>("charge", 0.25f, 4);
        Show<BombAbility>("fire-pot", 0.3f, 4);
        Show<MineAbility>("buried-pot", 0.8f, 3.6f);
        Show<GroundPoundAbility>("quake", 0.17f, 2.6f);
    }

    /// <summary>Swordsmen, spearmen, archers and a giant's people, each at the class levels at which their looks change.</summary>
    [Fact, Trait("Category", "Pictures")]
    public void Squads_look_as_seasoned_as_they_are()
    {
        foreach (var squad in SquadSelector.Instance.squads.ToArray()) squad.Object.Destroy();
        var place = spots.MaxBy(a => spots.Count(b => Apart(a, b) < 1.6f && Rise(a, b) < 0.1f) - 9 * Hidden(a))!;
        (camera.ViewHeight, camera.PanPosition) = (1.3f, place.Transform.Position + Vector3.UnitY * 0.2f);
        play.Seconds(2);
        List<Texture> pictures = [];
        foreach (var (job, id, cloth) in new[]
        {
            (HeroClass.INFANTRY, 2, "b24f42"), (HeroClass.PIKEMEN, 1, "35858a"), (HeroClass.ARCHERY, 3, "86648f"),
            (HeroClass.INFANTRY, 9, "4f729e"),
        })
        {
            foreach (var level in (ReadOnlySpan<int>)[1, 4, 7])
            {
                var hero = new HeroDefinition(id) { color = Colour.Hex(cloth) };
                hero.properties.Remember(Varnhold.Skerrywar.UI.Portraits.Of(id));
                hero.SetSlotUpgrade(ref hero.classUpgrade, HeroUpgrades.Find(HeroUpgradeTypeEnum.Class, (int)job)!, level);
                if (id == 9) hero.SetExtraUpgrade(HeroUpgrades.Find(HeroUpgradeTypeEnum.Trait, 10)!, 0);
                HeroGeneratorUI.Instance.CreateFigure().Show(hero, hero.id);
                var template = Varnhold.Skerrywar.Squads.English(Soldiers.KindOf(job), hero);
                template.baseSize = 5;
                var squad = Varnhold.Skerrywar.Squads.Enter(template, hero, place, island.playerFaction).Last();
                play.Seconds(3);
                pictures.Add(play.Picture);
                squad.Object.Destroy();
                play.Frames(2);
            }
        }
        Artifacts.Save(Artifacts.Sheet(pictures, 3), "skills/seasoned");
    }

    /// <summary>The abilities that lead to houses, and the one that needs no target.</summary>
    [Fact, Trait("Category", "Pictures")]
    public void Houses_help_and_a_barn_door_protects()
    {
        var squad = SquadWith<GroundPoundAbility>();
        var house = island.village.houses.MinBy(h => Hidden(h.Transform.Position + Vector3.UnitY * 0.3f))!;
        var front = spots.MinBy(spot => Vector3.Distance(spot.Transform.Position, house.Transform.Position) + Hidden(spot))!;
        Gather(squad, front, front);
        var door = house.Transform.Position + Vector3.UnitY * 0.2f;
        var upgrades = squad.upgradeManager;
        var (horn, barnDoor) = (upgrades.AddUpgrade(Gear.rally, 0), upgrades.AddUpgrade(Gear.barnDoor, 2));
        var manager = Varnhold.Skerrywar.UI.IslandUIManager.Current;
        var buttons = Scenes.Every<Varnhold.Skerrywar.UI.SquadSelectedBanner>(inactive: true)
            .First(banner => banner.abilityButtons.ActiveButtons.Exists(button => button.Ability?.squad == squad)).abilityButtons;
        buttons.Clear();
        buttons.Build(manager, squad);
        foreach (var soldier in squad.agents.TakeLast(4).ToArray()) soldier.LeaveSquad();
        Look(front, front, 2.6f);
        Strip("horn", squad, horn, door, 0.8f);
        play.Seconds(5);
        foreach (var soldier in squad.agents.TakeLast(4).ToArray()) soldier.LeaveSquad();
        Strip("refill", squad, squad.upgradeManager.FindUpgrade<ReplenishAbility>()!, door, 2.5f);
        play.Seconds(25);
        var band = Raid(front);
        play.Seconds(0.5);
        Strip("barn-door", squad, barnDoor, front.Transform.Position, 0.7f);
        band.Object.Destroy();
    }

    static EnglishSquad SquadWith<T>() where T : ActiveAbility =>
        SquadSelector.Instance.squads.Cast<EnglishSquad>().First(static s => s.upgradeManager.FindUpgrade<T>() is not null);

    /// <param name="apart">Seconds between two pictures.</param>
    void Show<T>(string name, float apart, float viewHeight) where T : NavSpotTargetableAbility
    {
        var squad = SquadWith<T>();
        var ability = squad.upgradeManager.FindUpgrade<T>()!;
        var (from, to) = Place(ability);
        Gather(squad, from, to);
        var band = Raid(to);
        Look(from, to, viewHeight);

        Strip(name, squad, ability, to.Transform.Position, apart);
        play.Until(() => !ability.IsActive, 10);
        band.Object.Destroy();
        play.Seconds(1);
    }

    /// <summary>Lets the player choose, aim and set off an ability, and keeps six moments of that.</summary>
    void Strip(string name, EnglishSquad squad, ActiveAbility ability, Vector3 target, float apart)
    {
        var pictures = new List<Texture>();
        SquadSelector.Instance.SelectSquad(squad, playSound: false);
        play.Seconds(0.5);
        var buttons = squad.upgradeManager.OfType<ActiveAbility>().Where(static a => a is { IsButtonShown: true } and not EvacuateAbility);
        var key = new[] { Key.Z, Key.C, Key.V, Key.B, Key.N, Key.M }[buttons.ToList().IndexOf(ability)];
        play.Press(key);
        InputQueue.MoveMouse(camera.Camera.WorldToScreen(target).XY());
        play.Seconds(0.4);
        pictures.Add(play.Picture);
        play.Press(ability.NeedsTarget ? PointerButton.Left : Key.Enter);
        while (pictures.Count < moments)
        {
            if (pictures.Count == 1) Assert.False(ability.CanActivate, $"{name} does nothing");
            play.Seconds(apart);
            pictures.Add(play.Picture);
        }
        Artifacts.Save(Artifacts.Sheet(pictures, 3), "skills/" + name);
    }

    /// <summary>Sends a squad to its place, and the others out of the picture.</summary>
    void Gather(EnglishSquad squad, NavSpot from, NavSpot to)
    {
        squad.navSpotController.MoveTo(from, drawRoute: false);
        foreach (var other in SquadSelector.Instance.squads.Cast<EnglishSquad>())
        {
            if (other == squad) continue;
            var far = spots.MaxBy(spot => spot.HasController() ? 0 : Apart(spot, from) + Apart(spot, to));
            other.navSpotController.MoveTo(far, drawRoute: false);
        }
        play.Until(() => squad.agents.All(a => Vector3.Distance(a.worldPosition, from.Transform.Position) < 0.8f), 60, 0.03);
        play.Seconds(4);
    }

    Squad Raid(NavSpot to)
    {
        var band = Varnhold.Skerrywar.Squads.Raiders().CreateSquad(to.navPos, island.enemyFaction);
        for (var i = 0; i < 6; i++)
        {
            var aside = Vector3.Transform(Vector3.UnitZ * 0.25f, Maths.Euler(0, i * 60, 0));
            band.CreateAgent(Battle.BattlefieldTest.Peaceful(), to.navPos + aside).SpawnAgent();
        }
        return band;
    }

    void Look(NavSpot from, NavSpot to, float viewHeight)
    {
        camera.ViewHeight = viewHeight;
        camera.PanPosition = (from.Transform.Position + to.Transform.Position) / 2 + Vector3.UnitY * 0.2f;
        play.Seconds(0.3);
    }

    /// <summary>Two spots between which the ability can be seen well.</summary>
    (NavSpot, NavSpot) Place(NavSpotTargetableAbility ability)
    {
        var hidden = spots.ToDictionary(static spot => spot, Hidden);
        return spots.SelectMany(a => spots.Where(b => a != b && CanAim(a, b)).Select(b => (a, b)))
            .MinBy(pair => hidden[pair.a] + hidden[pair.b] + 0.3f * Math.Abs(2.4f - Apart(pair.a, pair.b)));

        bool CanAim(NavSpot a, NavSpot b)
        {
            var reason = ITargeter.noReason;
            return ability.targeter.IsTargetable(a, b, ref reason);
        }
    }

    static float Rise(NavSpot a, NavSpot b) => Math.Abs(a.Transform.Position.Y - b.Transform.Position.Y);

    static float Apart(NavSpot a, NavSpot b) => Vector3.Distance(a.Transform.Position, b.Transform.Position);

    /// <summary>How much of the spot is hidden behind a house or a rock.</summary>
    int Hidden(NavSpot spot) => Hidden(spot.Transform.Position + Vector3.UnitY * 0.2f);

    int Hidden(Vector3 place) =>
        Physics.Raycast(new(place, -camera.Camera.Transform.Forward), out _,
            layers: GameLayers.sightBlockersMask | GameLayers.moduleSurfacesMask) ? 1 : 0;
}
