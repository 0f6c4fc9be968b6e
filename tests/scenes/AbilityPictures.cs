using Varnhold.Skerrywar;

namespace Tests.Game;

file static class Aiming
{
    public static bool IsTargetable(this ITargeter targeter, NavSpot from, NavSpot to)
    {
        var reason = ITargeter.noReason;
        return targeter.IsTargetable(from, to, ref reason);
    }
}

/// <summary>A squad's banner and its abilities, from choosing to effect, for people to look at: <c>artifacts/ability-….png</c>.</summary>
public sealed class AbilityPictures
{
    [Fact]
    public void From_the_choice_to_the_effect()
    {
        using var play = Play.OnIsland(level: 2);
        Screen.SetSize(1280, 640);
        play.Frames(3);
        var squad = (EnglishSquad)SquadSelector.Instance.squads[0];
        for (var i = 0; i < 3; i++) squad.upgradeManager.AddUpgrade(Abilities.buriedPot, level: i);
        var abilities = squad.upgradeManager.OfType<MineAbility>().ToArray();
        play.Press(Key.Digit1);
        foreach (var moment in (ReadOnlySpan<int>)[8, 16, 30, 60])
        {
            play.Frames(moment == 8 ? 8 : moment / 2);
            play.Save($"ability-banner-{moment}");
        }
        play.Press(Key.C);
        play.Frames(40);
        var target = squad.HeroNavSpot!.navSpotter.spots.First(spot => spot != squad.HeroNavSpot && abilities[1].targeter.IsTargetable(squad.HeroNavSpot!, spot));
        InputQueue.MoveMouse(LevelCamera.Instance.Camera.WorldToScreen(target.Transform.Position).XY());
        play.Frames(30);
        play.Save("ability-aim");
        var mark = abilities[1].GetBelow<AimMark>(inactive: true)!;
        foreach (var way in Enum.GetValues<AimWay>())
        {
            mark.way = way;
            var far = squad.HeroNavSpot!.navSpotter.spots.OrderBy(spot => Math.Abs(Vector3.Distance(spot.Transform.Position, squad.HeroNavSpot.Transform.Position) - 3)).First();
            mark.Show(squad.HeroNavSpot, way == AimWay.Walk ? target : far);
            play.Frames(20);
            play.Save($"ability-aim-{way}".ToLowerInvariant());
        }
        play.Press(PointerButton.Left);
        play.Frames(20);
        play.Save("ability-used");
        play.Press(Key.Digit1);
        play.Frames(50);
        play.Save("ability-rests");
    }
}
