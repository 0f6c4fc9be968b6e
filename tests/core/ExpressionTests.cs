using InspectorExpressions;

namespace Tests.Core;

public sealed class ExpressionTests
{
    [Theory]
    [InlineData("1 + 2 * 3", 7)]
    [InlineData("10 - 2 - 3", 5)]
    [InlineData("2 ^ 3 ^ 2", 512)]
    [InlineData("2 ^ 3 % 2", 2)]
    [InlineData("3 % 2 ^ 2", 1)]
    [InlineData("+5", 5)]
    [InlineData("5--2", 3)]
    [InlineData("!1 + 1", -1)]
    [InlineData("!!0", 1)]
    [InlineData("-2 ^ 2", -4)]
    [InlineData("2 * (-3)", -6)]
    [InlineData("2^(-1)", 0.5)]
    [InlineData("1e3", 1000)]
    [InlineData("1 && 0 || 1", 1)]
    [InlineData("0 && 1 || 1", 0)]
    [InlineData("2 || 0", 0)]
    [InlineData("2 && 3", 1)]
    [InlineData("2 ? 1 : 5", 5)]
    [InlineData("1 ? (0 ? 1 : 2) : 3", 2)]
    [InlineData("0 ? 1 : 1 ? 2 : 3", 2)]
    [InlineData("f_sin 0", 0)]
    [InlineData("f_min(3)", 0)]
    [InlineData("f_atan2(1, 1) * 4 == k_pi", 1)]
    [InlineData("f_sin0", 0)]
    [InlineData("f_round(2.5) + f_round(3.5)", 6)]
    [InlineData("f_clamp(5, 0, 3)", 3)]
    [InlineData("k_epsilon", Math.E)]
    [InlineData("1,000", 1)]
    [InlineData("true && false", 0)]
    [InlineData("TRUE", 0)]
    [InlineData("2(3)", 3)]
    [InlineData("(3)2", 3)]
    [InlineData("x + 1", 1)]
    [InlineData("7 % -(3)", double.NaN)]
    [InlineData("2 < 3 == 3 > 2", 1)]
    [InlineData("3 <= 2", 0)]
    [InlineData("0/0 > 1", 1)]
    [InlineData("8 / 2 / 2", 2)]
    [InlineData("height > 2 && f_rnd(1) < 0.5", 0)]
    public void Formulas_have_their_value(string text, double expected)
    {
        if (double.IsNaN(expected)) Assert.Throws<ExpressionParseException>(() => ExpressionParser.EvaluateWithDefaults(text));
        else Assert.Equal(expected, ExpressionParser.EvaluateWithDefaults(text), 12);
    }

    [Theory]
    [InlineData("Bracket not closed!", "(a", "f_rnd()", "((1)")]
    [InlineData("Reached unexpected end within the parsing tree", "", "  ", "!a + !b",
        "2 * -3", "7 % -3", "1e-3", "f_sin", "a b", "3x", "a ? b ? c : d : e", "1 ==")]
    [InlineData("Can't parse substitude token", "¤7;", "(¤0;)", "(1) + ¤x;", ";¤")]
    public void Unreadable_formulas_say_why(string message, params string[] texts)
    {
        foreach (var text in texts)
            Assert.Equal(message, Assert.Throws<ExpressionParseException>(() => ExpressionParser.EvaluateWithDefaults(text)).Message);
    }

    [Fact]
    public void Endless_nesting_is_refused_instead_of_ending_the_program()
    {
        foreach (var text in new[] { new string('(', 50_000) + "1" + new string(')', 50_000),
            string.Concat(Enumerable.Repeat("a==", 50_000)) + "a" })
            Assert.Throws<ExpressionParseException>(() => ExpressionParser.EvaluateWithDefaults(text));
        Assert.Equal(1, ExpressionParser.EvaluateWithDefaults(new string('(', 60) + "1" + new string(')', 60)));
    }

    [Fact]
    public void Parameters_are_shared_by_name_and_bound_in_the_asked_order()
    {
        var formula = CompiledExpression.Parse("a - b + 0*a", ExpressionBuiltins.CreateConstants(), ExpressionBuiltins.CreateFunctions());
        Assert.Equal(["a", "b"], formula.parameters.Keys);
        Assert.Equal(4, formula.ToFunction("b", "a", "unused")([1, 5, 9]));
        Assert.Null(formula.ToMultiFunction("a")([1]));
        Assert.Equal([3.0, 6], CompiledExpression.Parse("a, 2*a", [], []).ToMultiFunction("a")([3])!);
        Assert.Equal("( a[5] + ( -b[1] ) )",
            CompiledExpression.Parse("a - b", [], []) is var e && e.ToFunction("a", "b")([5, 1]) == 4 ? e.ToString() : "");
    }

    sealed class Rule : ExpressionSerialized<Rule>
    {
        [Evaluator]
        public bool Allows(int height, float noise, bool odd) => EvaluateBool(height, noise, odd ? 1 : 0);
    }

    sealed class Wrong : ExpressionSerialized<Rule>;

    [Fact]
    public void A_kind_of_formula_takes_only_its_own_parameters_and_follows_its_text()
    {
        var rule = new Rule { expression = "height > 2 && noise < 0.5" };
        Assert.Equal((true, false), (rule.Allows(3, 0.1f, false), rule.Allows(2, 0.1f, false)));
        Assert.Equal(["height", "noise", "odd"], rule.ParameterNames);
        Assert.Equal(["odd"], rule.ParameterWarnings);

        rule.expression = "0.999999";
        Assert.False(rule.Allows(9, 0, true));
        rule.expression = "width";
        for (var i = 0; i < 2; i++)
            Assert.Equal("LogicExpression evaluate error: width not found in Available parameters",
                Assert.Throws<InvalidOperationException>(() => rule.Allows(1, 1, true)).Message);
        rule.expression = "";
        Assert.Equal("Expression is not set", rule.Compile());
        rule.expression = "1";
        Assert.Equal("Incorrect parameters count passed: 1 but need 3",
            Assert.Throws<ArgumentException>(() => rule.EvaluateDouble(4)).Message);
        Assert.Throws<InvalidOperationException>(() => new Wrong());
    }

    sealed class Cost : MathExpressionObject<Cost>
    {
        [Evaluator] double At(double x) => Evaluate(x);
    }

    [Fact]
    public void A_formula_asset_keeps_its_first_good_text()
    {
        var cost = new Cost { expression = "x * 2" };
        Assert.Equal(6, cost.Evaluate(3));
        cost.expression = "x * 5";
        Assert.Equal(6, cost.Evaluate(3));
        cost.expression = "y";
        Assert.NotNull(cost.Compile());
        Assert.Equal(6, cost.Evaluate(3));
    }

    [Fact]
    public void Evaluating_allocates_nothing()
    {
        var rule = new Rule { expression = "f_min(height, 4) * noise > 1 ? odd : 0" };
        Assert.Equal(0, Allocations.Of(() =>
        {
            for (var i = 0; i < 100; i++) rule.Allows(i, 1, true);
        }));
    }

    [Fact]
    public void Dice_are_thrown_anew_each_time()
    {
        Number three = new(2.5), six = new(6), none = new(-1);
        var sums = Enumerable.Range(0, 2000).Select(_ => (new DiceRollNode(three, six).Value,
            new ZeroBasedRollNode(three, six).Value)).ToList();
        Assert.Equal((3, 18, 0, 15), (sums.Min(static s => s.Item1), sums.Max(static s => s.Item1), sums.Min(static s => s.Item2),
            sums.Max(static s => s.Item2)));
        Assert.Equal(0, new DiceRollNode(none, six).Value);
        Assert.Equal("( 2.5@6 )", new DiceRollNode(three, six).ToString());
        Assert.Throws<ArgumentOutOfRangeException>(() => new DiceRollNode(three, none).Value);
    }
}
