using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Each ability of the first squads while it is aimed, for people to look at: <c>artifacts/ability-….png</c>.</summary>
[Trait("Category", "Pictures")]
public sealed class AbilityPictures
{
    [Fact]
    public void From_the_banner_to_the_aim()
    {
        using var play = Play.OnIsland(level: 2);
        Screen.SetSize(1280, 640);
        var squads = SquadSelector.Instance.squads.Cast<EnglishSquad>().ToList();
        foreach (var squad in squads) squad.agents[^1].LeaveSquad();    // otherwise there is nothing to refill
        play.Frames(3);
        for (var i = 0; i < squads.Count; i++)
        {
            SquadSelector.Instance.SelectSquad(squads[i], playSound: true);
            if (i == 0)
                foreach (var frame in (ReadOnlySpan<int>)[7, 14, 24, 44])
                {
                    play.Frames(frame == 7 ? 7 : frame - frame / 2);
                    play.Save($"ability-banner-{frame}");
                }
            if (i == 0)
            {
                var button = Scenes.Every<Varnhold.Skerrywar.UI.ActiveAbilityButton>().First();
                button.SetEffectVisible(true);
                button.GetAbove<Varnhold.Skerrywar.UI.SquadSelectedBanner>()!.traitSpacer.Active = true;
                play.Frames(30);
                play.Save("ability-signs");
            }
            play.Frames(60);
            Key[] keys = [Key.Z, Key.C, Key.V];
            var abilities = squads[i].upgradeManager.OfType<ActiveAbility>();
            var shown = abilities.Where(static a => a is not EvacuateAbility && a.IsButtonShown).ToArray();
            for (var j = 0; j < shown.Length; j++)
            {
                play.Press(keys[j]);
                play.Frames(10);
                PointAtTarget(shown[j]);
                play.Frames(30);
                play.Save($"ability-{i}-{shown[j].componentName}");
                if (shown[j] is not NavSpotTargetableAbility aimed) continue;
                if (aimed.island.navSpotter.spots.Find(spot => IsVisible(spot) && !IsTarget(aimed, spot)) is not { } refused) continue;
                InputQueue.MoveMouse(OnScreen(refused.Transform.Position));
                play.Frames(30);
                play.Save($"ability-refused-{shown[j].componentName}");
            }
        }
        SquadSelector.Instance.SelectSquad(null, playSound: false);

        var pad = new Gamepad("Pad", 1, 2);
        InputQueue.Connect(pad);
        InputQueue.Press(pad, PadButton.RightShoulder);
        play.Frames(2);
        InputQueue.Release(pad, PadButton.RightShoulder);
        play.Frames(60);
        play.Save("ability-gamepad");
        InputQueue.Disconnect(pad);
        play.Frames(2);
    }

    static void PointAtTarget(ActiveAbility ability)
    {
        var place = ability switch
        {
            HouseTargetableAbility => ability.island.village.houses[0].Transform.Position + new Vector3(0, 0.2f, 0),
            NavSpotTargetableAbility aimed =>
                ability.island.navSpotter.spots.Where(spot => IsTarget(aimed, spot)).MaxBy(Merit)?.Transform.Position,
            _ => null,
        };
        if (place is { } point) InputQueue.MoveMouse(OnScreen(point));

        float Merit(NavSpot spot) =>
            Vector3.Distance(spot.Transform.Position, ability.squad.HeroNavSpot!.Transform.Position) * (IsVisible(spot) ? 1 : 0.01f);
    }

    static bool IsTarget(NavSpotTargetableAbility ability, NavSpot spot)
    {
        var reason = ITargeter.noReason;
        return spot != ability.squad.HeroNavSpot && ability.targeter.IsTargetable(ability.squad.HeroNavSpot!, spot, ref reason);
    }

    static Vector2 OnScreen(Vector3 place) => LevelCamera.Instance.Camera.WorldToScreen(place).XY();

    static bool IsVisible(NavSpot spot) => NavSpot.FindAtScreenPoint(OnScreen(spot.Transform.Position)) == spot;
}
