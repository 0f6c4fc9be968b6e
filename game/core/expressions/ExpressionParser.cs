using System.Globalization;

namespace InspectorExpressions;

/// <summary>A formula that can't be read; the message says why.</summary>
public sealed class ExpressionParseException(string message) : Exception(message);

/// <summary>
/// Reads formulas such as <c>height &gt; 2 &amp;&amp; f_rnd(1) &lt; 0.5</c>. Operators from the loosest to the tightest:
/// <c>,  ?:  &amp;&amp;  ||  ==  !=  &gt;=  &lt;=  &gt;  &lt;  !  +  -  *  /  ^  %</c>, then functions, constants, numbers and parameters.
/// </summary>
/// <remarks>
/// Brackets are cut out first, each leaving a marker such as ¤0. So an operator that is found afterwards is outside of all brackets.
/// </remarks>
public sealed class ExpressionParser(ExpressionConstants constants, ExpressionFunctions functions)
{
    const char Marker = '¤';
    const int DeepestNesting = 200;
    const string nameStart = "abcdefghijklmnopqrstuvwxyz§$";
    const string nameLetters = nameStart + "_0123456789";

    readonly List<string> bracketTexts = [];
    readonly HashSet<int> openMarkers = [];
    IDictionary<string, Parameter> parameters = null!;
    int depth;

    public CompiledExpression Parse(string text)
    {
        bracketTexts.Clear();
        openMarkers.Clear();
        depth = 0;
        var expression = new CompiledExpression();
        parameters = expression.parameters;
        expression.root = ParseNode(text);
        return expression;
    }

    /// <summary>The value of a formula whose parameters are all 0.</summary>
    public double Evaluate(string text) => Parse(text).Value;

    public static double EvaluateWithDefaults(string text) =>
        new ExpressionParser(ExpressionBuiltins.CreateConstants(), ExpressionBuiltins.CreateFunctions()).Evaluate(text);

    public void SetFunction(string name, Func<double[], double> function) => functions[name] = function;

    public void RemoveFunction(string name) => functions.Remove(name);

    public void SetConstant(string name, Func<double> constant) => constants[name] = constant;

    public void RemoveConstant(string name) => constants.Remove(name);

    IExpressionNode ParseNode(string text)
    {
        if (++depth > DeepestNesting) throw new ExpressionParseException("Expression is nested too deeply");
        var node = ParseOperators(text.Trim());
        depth--;
        return node;
    }

    IExpressionNode ParseOperators(string text)
    {
        while (text.IndexOf('(') is >= 0 and var open) text = SubstituteBracket(text, open);

        if (text.Contains(',')) return new ListNode(ParseParts(text, ","));

        if (text.IndexOf('?') is >= 0 and var question && text.IndexOf(':') > question)
        {
            var (condition, rest) = SplitAtFirst(text, "?");
            var (then, otherwise) = SplitAtFirst(rest, ":");
            return new ConditionalNode(ParseNode(condition), ParseNode(then), ParseNode(otherwise));
        }

        if (text.Contains("&&")) return OneOr(ParseParts(text, "&&"), items => new AndNode(items));
        if (text.Contains("||")) return OneOr(ParseParts(text, "||"), items => new OrNode(items));

        if (text.Contains("==")) return Two("==", (a, b) => new EqualNode(a, b));
        if (text.Contains("!=")) return Two("!=", (a, b) => new NotEqualNode(a, b));
        if (text.Contains(">=")) return Two(">=", (a, b) => new GreaterOrEqualNode(a, b));
        if (text.Contains("<=")) return TwoSwapped("<=", (a, b) => new GreaterOrEqualNode(a, b));
        if (text.Contains('>')) return Two(">", (a, b) => new GreaterNode(a, b));
        if (text.Contains('<')) return TwoSwapped("<", (a, b) => new GreaterNode(a, b));

        if (text.Contains('!'))
        {
            // Two nots side by side mean nothing. The second one is read as part of a name, which fails.
            var nots = ParsePrefixed(text, "!", n => new NotNode(n));
            return nots.Length == 1 ? nots[0] : ParseLeaf(text);
        }

        if (text.Contains('+')) return OneOr(ParseParts(text, "+"), items => new SumNode(items));
        if (text.Contains('-')) return OneOr(ParsePrefixed(text, "-", n => new NegateNode(n)), items => new SumNode(items));
        if (text.Contains('*')) return new ProductNode([.. text.Split('*').Select(ParseNode)]);
        if (text.Contains('/')) return new ProductNode(ParsePrefixed(text, "/", n => new ReciprocalNode(n)));
        if (text.Contains('^')) return Two("^", (a, b) => new PowerNode(a, b));
        if (text.Contains('%')) return Two("%", (a, b) => new ModuloNode(a, b));
        return ParseLeaf(text);

        IExpressionNode Two(string sign, Func<IExpressionNode, IExpressionNode, IExpressionNode> make)
        {
            var (left, right) = SplitAtFirst(text, sign);
            return make(ParseNode(left), ParseNode(right));
        }

        IExpressionNode TwoSwapped(string sign, Func<IExpressionNode, IExpressionNode, IExpressionNode> make)
        {
            var (left, right) = SplitAtFirst(text, sign);
            return make(ParseNode(right), ParseNode(left));
        }
    }

    IExpressionNode ParseLeaf(string text)
    {
        foreach (var (name, function) in functions)
        {
            if (!text.StartsWith(name, StringComparison.Ordinal) || !IsNameEnd(text[name.Length..])) continue;
            var argument = ParseNode(text[name.Length..]);
            return new FunctionCallNode(name, function, argument is ListNode list ? list.Items : [argument]);
        }
        foreach (var (name, constant) in constants)
            if (text.StartsWith(name, StringComparison.Ordinal))
                return new FunctionCallNode(name, new ConstantAsFunction(name, constant).Invoke, null);

        if (text.Contains(Marker)) return ParseMarker(text);
        if (text == "true") return new Number(1);
        if (text == "false") return new Number(0);
        if (double.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var number)) return new Number(number);

        if (!IsValidParameterName(text)) throw new ExpressionParseException("Reached unexpected end within the parsing tree");
        if (!parameters.TryGetValue(text, out var parameter)) parameters[text] = parameter = new(text);
        return parameter;
    }

    IExpressionNode ParseMarker(string text)
    {
        var start = text.IndexOf(Marker) + 1;
        var end = text.IndexOf(';');
        // An author may have typed a marker that names the very bracket it stands in, which would be read for ever.
        if (end <= start || !int.TryParse(text.AsSpan(start..end), NumberStyles.Integer, CultureInfo.InvariantCulture, out var n)
            || n < 0 || n >= bracketTexts.Count || !openMarkers.Add(n))
            throw new ExpressionParseException("Can't parse substitude token");
        var node = ParseNode(bracketTexts[n]);
        openMarkers.Remove(n);
        return node;
    }

    string SubstituteBracket(string text, int open)
    {
        var close = FindClosing(text, open, '(', ')');
        if (close < 0 || close == open + 1) throw new ExpressionParseException("Bracket not closed!");
        bracketTexts.Add(text[(open + 1)..close]);
        return $"{text[..open]}{Marker}{bracketTexts.Count - 1};{text[(close + 1)..]}";
    }

    static int FindClosing(string text, int start, char opening, char closing)
    {
        var level = 0;
        for (var i = start; i < text.Length; i++)
        {
            if (text[i] == opening) level++;
            else if (text[i] == closing) level--;
            if (level == 0) return i;
        }
        return -1;
    }

    /// <summary>The parts between the separators; empty ones don't count.</summary>
    IExpressionNode[] ParseParts(string text, string separator) =>
        [.. text.Split(separator).Where(p => !string.IsNullOrWhiteSpace(p)).Select(ParseNode)];

    /// <summary>
    /// Like <see cref="ParseParts"/>, but each part after the first separator belongs to a sign, which <paramref name="wrap"/> puts around
    /// it.
    /// </summary>
    IExpressionNode[] ParsePrefixed(string text, string sign, Func<IExpressionNode, IExpressionNode> wrap) =>
        [.. text.Split(sign).Index().Where(p => !string.IsNullOrWhiteSpace(p.Item))
            .Select(p => p.Index == 0 ? ParseNode(p.Item) : wrap(ParseNode(p.Item)))];

    static IExpressionNode OneOr(IExpressionNode[] nodes, Func<IExpressionNode[], IExpressionNode> join) =>
        nodes.Length == 1 ? nodes[0] : join(nodes);

    static (string, string) SplitAtFirst(string text, string separator)
    {
        var at = text.IndexOf(separator, StringComparison.Ordinal);
        return (text[..at], text[(at + separator.Length)..]);
    }

    static bool IsNameEnd(string text) => text == "" || !nameLetters.Contains(char.ToLowerInvariant(text[0]));

    static bool IsValidParameterName(string text) =>
        text != "" && !text.Contains(' ') && nameStart.Contains(char.ToLowerInvariant(text[0]));
}
