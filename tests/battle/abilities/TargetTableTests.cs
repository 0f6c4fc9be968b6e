using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>The possible targets of each ability are known before the player aims.</summary>
public sealed class TargetTableTests : AbilityTest
{
    /// <summary>A targeter that refuses spots with a reason or without.</summary>
    sealed class Picky : Component, ITargeter
    {
        public int firstTarget = 5;

        public bool IsTargetable(NavSpot from, NavSpot to, ref int reason)
        {
            if (from.index == 1) return false;
            if (from.index == 2) reason = to.index % 3;
            return from.index > 2 && to.index >= firstTarget;
        }

        public string GetErrorTerm(int reason) => $"REASON/{reason}";
    }

    sealed class Spell : NavSpotTargetableAbility
    {
        protected override void ApplyToTarget(NavSpot from, NavSpot to) { }
    }

    readonly Spell template = Abilities.Aimed(new Spell(), AimWay.Throw, new Picky());

    TargetRecordBuffer Learn(EnglishSquad squad, Spell spell) =>
        manager.navSpotTargetManager.Register(squad.upgradeManager.AddUpgrade(spell, level: 0));

    [Fact]
    public void Frame_by_frame_every_spot_gets_its_targets_or_a_reason()
    {
        var squad = Recruit(SpotAt(0, 0), size: 1);
        const int moreThanAreReady = NavSpotTargetManager.PoolSize + 1;
        var tables = Enumerable.Range(0, moreThanAreReady).Select(_ => Learn(squad, template)).ToList();
        Frames(200);
        var count = island.navSpotter.spots.Count;
        foreach (var records in tables.Select(static table => table.records))
        {
            Assert.Equal(count, records.Count);
            Assert.Equal((ITargeter.noTargets, "REASON/2", ""), (records[1].errorTerm, records[2].errorTerm, records[3].errorTerm));
            Assert.Equal(Enumerable.Range(5, count - 5), Enumerable.Range(0, count).Where(i => records[^1].targets.Get(i)));
        }
        Go(manager.WipeSequence());
        Assert.All(tables, static table => Assert.All(table.records, static record => Assert.Equal(default, record)));
    }

    [Fact]
    public void Who_aims_earlier_does_not_wait()
    {
        const int soon = 10;
        var squad = Recruit(SpotAt(0, 0), size: 1);
        Learn(squad, Abilities.Aimed(new Spell(), AimWay.Throw, new Slow()));    // has its turn first, for hundreds of frames
        var spell = Teach(squad, template);
        for (var frame = 0; !spell.CanActivate; frame++)
        {
            Assert.True(frame < soon);
            Frames();
        }
    }

    /// <summary>A targeter that takes its time.</summary>
    sealed class Slow : Component, ITargeter
    {
        public static int looks;

        public bool IsTargetable(NavSpot from, NavSpot to, ref int reason)
        {
            looks++;
            Thread.Sleep(1);
            return from != to;
        }
    }

    [Fact]
    public void Hard_questions_are_spread_over_frames()
    {
        const int most = 3;    // one in the time that is left over, and some for the player who waits
        var spell = Teach(Recruit(SpotAt(0, 0), size: 1), Abilities.Aimed(new Spell(), AimWay.Throw, new Slow()));
        Aim(spell);
        var count = island.navSpotter.spots.Count;
        for (var (frame, marks) = (0, 0); marks < count - 1; frame++)
        {
            Assert.True(frame < count, $"Only {marks} marks after {frame} frames");
            var before = Slow.looks;
            Frames();
            Assert.InRange(Slow.looks - before, 0, most);
            marks = Scenes.Every<TargetNavSpot>().Count(static mark => mark.GetNavSpot() is not null);
        }
    }

    [Fact]
    public void Flags_stand_in_three_words()
    {
        var flags = new BitSet192();
        Assert.False(flags.Any);
        foreach (var i in (int[])[0, 63, 64, 191]) flags.Set(i, true);
        flags.Set(63, false);
        Assert.Equal([0, 64, 191], Enumerable.Range(0, BitSet192.Capacity).Where(i => flags.Get(i)));
        Assert.Equal("1" + new string('0', 126) + "1" + new string('0', 63) + "1", flags.ToString());
        var error = Assert.Throws<IndexOutOfRangeException>(() => flags.Get(192));
        Assert.Equal("index out of range (192 / 3) - using 3 registers", error.Message);
    }
}
