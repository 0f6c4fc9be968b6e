using ArcConsistency;

namespace Tests.Voyages;

public sealed class ArcConsistencyTests : WorldTest
{
    readonly SceneObject root = new("Puzzle");
    readonly ArcConsistencySolver solver = new();

    public ArcConsistencyTests()
    {
        root.Add(solver);
        scene.Add(root);
    }

    T Below<T>(T component, SceneObject? parent = null) where T : Component
    {
        (parent ?? root).Add(new SceneObject(component.GetType().Name) { component });
        return component;
    }

    DomainRange Range(float min, float max, SceneObject? parent = null) => Below(new DomainRange { min = min, max = max }, parent);

    DomainBool Bool(SceneObject? parent = null) => Below(new DomainBool(), parent);

    DomainBool Wish(string probability, SceneObject? parent = null)
    {
        var wish = Bool(parent);
        wish.Object.Add(new GuessableBool { probability = new() { expression = probability } });
        return wish;
    }

    /// <summary>Solves, and counts the steps.</summary>
    int Solve()
    {
        var steps = 0;
        for (var routine = solver.Solve(); routine.MoveNext(); steps++) Assert.True(steps < 10_000, "It goes on and on");
        return steps;
    }

    [Theory]
    [InlineData(DomainRange.RangeMode.Spacing, 0, 3, 1, "0, 1, 2, 3")]
    [InlineData(DomainRange.RangeMode.Spacing, 3, 0, 1, "EMPTY")]
    [InlineData(DomainRange.RangeMode.Frequency, 0, 1, 2, "0, 0.5, 1")]
    [InlineData(DomainRange.RangeMode.Count, 0, 1, 4.9f, "0, 0.25, 0.5, 0.75, 1")]
    [InlineData(DomainRange.RangeMode.Count, 2, 5, 0.5f, "2")]
    [InlineData(DomainRange.RangeMode.Count, 0, 1, -1, "EMPTY")]
    [InlineData(DomainRange.RangeMode.Spacing, 2, 5, 0, "2")]
    [InlineData(DomainRange.RangeMode.Frequency, 2, 5, -1, "2")]
    public void Ranges_are_cut_up_as_their_mode_says(DomainRange.RangeMode mode, float min, float max, float parameter, string expected)
    {
        var range = Below(new DomainRange { min = min, max = max, mode = mode, parameter = parameter });
        range.ResetValues();
        range.ResetValues();
        Assert.Equal(expected, range.ValuesText);
        Assert.Equal(parameter <= 0 && mode != DomainRange.RangeMode.Count ? 1 : 0, complaints.Count);
    }

    [Fact]
    public void Adding_up_tenths_ends_before_the_end()
    {
        var range = Below(new DomainRange { max = 1, parameter = 0.1f });
        range.ResetValues();
        Assert.Equal(10, range.values.Count);
    }

    [Fact]
    public void Nothing_to_do_takes_a_fixed_number_of_steps()
    {
        var open = Bool();
        Assert.Equal(9, Solve());
        Assert.Equal(7, Solve());
        Assert.Equal("0, 1", open.ValuesText);
        Assert.False(open.IsTrue);
    }

    [Theory]
    [InlineData("0.9", "0.1", true)]
    [InlineData("0.1", "0.9", false)]
    public void The_heavier_guess_wins(string weightOfA, string weightOfB, bool isA)
    {
        DomainBool a = Wish(weightOfA), b = Wish(weightOfB);
        Below(new ArcRule2 { a = a, b = b, condition = new() { expression = "a + b == 1" } });
        Solve();
        Assert.Equal((isA, !isA), (a.IsTrue, b.IsTrue));
        Solve();
        Assert.Equal((isA, !isA), (a.IsTrue, b.IsTrue));
    }

    [Fact]
    public void Conditions_leave_what_they_can_support()
    {
        DomainRange a = Range(0, 5), b = Range(1, 3), c = Range(2, 4), d = Range(0, 9);
        Below(new ArcRule1 { a = a, condition = new() { expression = "a > 2" } });
        Below(new ArcRule2 { a = b, b = c, condition = new() { expression = "a == b" } });
        Below(new ArcRule3 { a = a, b = b, c = d, condition = new() { expression = "a * b == c" } });
        Below(new ArcRule1 { a = a, condition = new() { expression = "a == 9" }, Enabled = false });
        Solve();
        Assert.Equal(("3, 4", "2, 3", "2, 3", "6, 8, 9"), (a.ValuesText, b.ValuesText, c.ValuesText, d.ValuesText));
    }

    [Fact]
    public void A_rule_finds_the_unknown_beside_it()
    {
        var range = Below(new DomainRange { max = 4 });
        range.Object.Add(new ArcRule1 { condition = new() { expression = "a > 2" } });
        Solve();
        Assert.Equal("3, 4", range.ValuesText);
    }

    [Fact]
    public void Sums_are_unknowns_themselves()
    {
        var rule = Below(new ArcRuleSum());
        var parts = new[] { Wish("0.9", rule.Object), Wish("0.8", rule.Object), Wish("0.7", rule.Object) };
        var hidden = Bool(rule.Object);
        hidden.Object.Active = false;
        Solve();
        Assert.Equal([0f, 1, 2, 3], rule.sumDomain.AllValues);
        Assert.Equal("3", rule.sumDomain.ValuesText);

        Below(new ArcRule1 { a = rule.sumDomain, condition = new() { expression = "a == 2" } });
        var again = new ArcConsistencySolver();
        solver.Destroy();
        root.Add(again);
        for (var steps = again.Solve(); steps.MoveNext();) { }
        Assert.Equal([true, true, false], parts.Select(part => part.IsTrue));
    }

    [Fact]
    public void A_formula_may_fold_any_number_of_unknowns()
    {
        var fold = Below(new ArcRuleN
        {
            whileCondition = new() { expression = "total <= 4" }, finalCondition = new() { expression = "total == 4" },
            iterator = new() { expression = "total + 2 * value" },
        });
        DomainRange a = Range(0, 3, fold.Object), b = Range(1, 3, fold.Object);
        var count = Range(0, 9);
        var tied = Below(new ArcRuleN1 { a = count, condition = new() { expression = "a == total * index" } });
        tied.addDomainsFrom = ArcRuleEnumerable.DomainSource.Nowhere;
        tied.domains.AddRange([a, b]);
        var limits = Below(new ArcRuleSum1 { a = a, min = new() { expression = "a" }, max = new() { expression = "a + count" } });
        limits.domains.Add(b);
        Solve();
        Assert.Equal(("0, 1", "1, 2", "2, 4, 6"), (a.ValuesText, b.ValuesText, count.ValuesText));
    }

    [Theory]
    [InlineData(ArcRuleRelation.RelationMode.NeedsOne, "0.9", "0.1", true)]
    [InlineData(ArcRuleRelation.RelationMode.CantHaveAny, "0.9", "0.1", false)]
    [InlineData(ArcRuleRelation.RelationMode.CantHaveAny, "0.1", "0.9", true)]
    public void A_yes_has_consequences(ArcRuleRelation.RelationMode mode, string weight, string weightOfOther, bool isOther)
    {
        var yes = Wish(weight);
        yes.Object.Add(new ArcRuleRelation { mode = mode });
        var other = Wish(weightOfOther, yes.Object);
        Solve();
        Assert.Equal(isOther, other.IsTrue);
        Assert.Equal(mode == ArcRuleRelation.RelationMode.NeedsOne || !isOther, yes.IsTrue);
    }

    /// <summary>Looking at pairs alone does not show that three can't all differ in a yes or no: only guessing does.</summary>
    [Fact]
    public void Guesses_that_lead_nowhere_are_given_up()
    {
        DomainBool a = Wish("0.3"), b = Wish("0.2"), c = Wish("0.1");
        foreach (var (x, y) in ((DomainBool, DomainBool)[])[(a, b), (b, c), (c, a)])
            Below(new ArcRule2 { a = x, b = y, condition = new() { expression = "a != b" } });
        Solve();
        Assert.Empty(complaints);
    }

    [Fact]
    public void Contradictions_and_faults_are_reported_with_their_names()
    {
        var a = Range(0, 3);
        a.Object.Name = "Height";
        Below(new ArcRule1 { a = a, condition = new() { expression = "a > 5" } });
        Below(new ArcRule1 { a = a, condition = new() { expression = "a > (" } }).Object.Name = "Broken";
        Below(new ArcRule2 { a = a, condition = new() { expression = "a > b" } }).Object.Name = "Half";
        Range(5, 1).Object.Name = "Nothing";
        Solve();
        Assert.Equal("0", a.ValuesText);
        Assert.Collection(complaints,
            error => Assert.Contains("Nothing", error),
            error => Assert.Contains("Broken", error),
            error => Assert.Contains("Half", error),
            error => Assert.Contains("Height", error));
    }
}
