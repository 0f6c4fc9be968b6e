/*
 * Turns the word typed after a developer command into a value, and offers names that fit what has
 * been typed. A table maps types to functions that list names and values anew on each lookup, so
 * that lists follow the campaign and the language of the moment. Parse handles numbers, vectors,
 * colours and plain strings itself and looks up the rest; Suggest knows the table only. Both
 * compare names through Clean, so signs and blanks may be left out when typing.
 */
using System.Globalization;
using System.Reflection;
using Proto;
using Varnhold.Skerrywar.NavDebuggers;
using Varnhold.Skerrywar.RaidPlanning;

namespace Varnhold.Skerrywar;

/// <summary>The name of a sound, as a command takes it.</summary>
public readonly record struct AudioEventName(string eventName)
{
    /// <summary>
    /// Being a type of its own, it has its own row in the table below and so gets suggestions; a
    /// plain string has none.
    /// </summary>
    public static implicit operator string(AudioEventName name) => name.eventName;
    public static implicit operator AudioEventName(string name) => new(name);

    public override string ToString() => eventName;
}

/// <summary>The key of a text, as a command takes it.</summary>
public readonly record struct LocalizationTermName(string term)
{
    public static implicit operator string(LocalizationTermName name) => name.term;
    public static implicit operator LocalizationTermName(string name) => new(name);

    public override string ToString() => term;
}

/// <summary>Knows all things of a kind by the names that a command may take.</summary>
static class ConsoleArgumentHandler
{
    /// <summary>
    /// Parse indexes this without a check, so a command's parameter type that it doesn't handle
    /// itself needs a row here, or the lookup throws. Suggest just offers nothing for an unknown
    /// type.
    /// </summary>
    static readonly Dictionary<Type, Func<IEnumerable<(string name, object value)>>> kinds = new()
    {
        [typeof(bool)] = static () => [("on", true), ("off", false)],
        [typeof(NotchSide)] = static () => Enum.GetValues<NotchSide>().Select(static side => ($"{side}".ToLowerInvariant(), (object)side)),
        [typeof(HeroDefinition)] = static () =>
            (Profile.campaign?.heroes ?? []).Select(static hero => (hero.GetLocalizedName(), (object)hero)),
        [typeof(HeroUpgradeDefinition)] = static () =>
            Assets.All<HeroUpgradeDefinition>()
                .Select(static upgrade => (HeroUpgradeConsoleArgument.ConsoleName(upgrade), (object)upgrade)),
        [typeof(LevelNode)] = static () =>
            (CampaignManager.Instance.GetCampaign()?.levels ?? []).Select(static level => (NameOf(level), (object)level)),
        [typeof(AudioEventName)] = static () => Sounds.Names.Select(static name => (name, (object)new AudioEventName(name))),
        [typeof(LanguageName)] = static () => LocalizationHelpers.Languages.Select(static name => (name.name, (object)name)),
        [typeof(LocalizationTermName)] = static () =>
            LocalizationHelpers.Terms.Select(static term => (term, (object)new LocalizationTermName(term))),
        [typeof(GraphNodeProperty)] = Values<GraphNodeProperty>,
        [typeof(NavPosDebugger.GizmoMode)] = Values<NavPosDebugger.GizmoMode>,
        [typeof(HeroPreviewDefinition)] = static () =>
            from kind in Enum.GetValues<HeroClass>()
            where kind > HeroClass.MILITIA
            from level in Enumerable.Range(1, 5)
            select ($"{kind} {level}".ToLowerInvariant(), (object)new HeroPreviewDefinition
            {
                // One number sets every level: a name that ends in 3 gives class, health and
                // attack level 3.
                ClassType = kind, ClassLevel = level, HpLevel = level, AttackLevel = level,
            }),
        [typeof(DebugChannelGroup)] = static () =>
            from type in typeof(ConsoleArgumentHandler).Assembly.GetTypes()
            from field in type.GetFields(BindingFlags.Static | BindingFlags.NonPublic)
            where field.FieldType == typeof(DebugChannelGroup)
            let @group = (DebugChannelGroup)field.GetValue(null)!
            orderby @group.Name
            select (@group.Name, (object)@group),
        [typeof(RaidSketch)] = static () => RaidSketch.Names.Select(static name => (name, (object)RaidSketch.Load(name)!)),
        [typeof((int, int))] = static () => Screen.Sizes.Select(static size => ($"{size.Width}x{size.Height}", (object)size)),
    };

    static IEnumerable<(string, object)> Values<T>() where T : struct, Enum =>
        Enum.GetValues<T>().Select(static value => ($"{value}", (object)value));

    /// <summary>The number as it stands on the chart, and the name.</summary>
    static string NameOf(LevelNode level)
    {
        // With a chapter above 0 both numbers stand, as in "2-3"; without one the index is counted
        // from 1, so index 0 becomes "1". TrimEnd removes the blank that an empty name would
        // leave.
        var (state, name) = (level.levelState, LocalizationHelpers.Translate(level.levelState.nameTerm));
        return string.Create(CultureInfo.InvariantCulture,
            $"{(state.chapter > 0 ? $"{state.chapter}-{state.index}" : $"{state.index + 1}")} {name}").TrimEnd();
    }

    /// <summary>A name without the signs and blanks that nobody wants to type.</summary>
    internal static string Clean(string name) => string.Concat(name.Where(static sign => !"*'’\"-,.&#^@()".Contains(sign) && sign > ' '));

    /// <returns>Null if there is no such thing.</returns>
    public static object? Parse(Type kind, string name)
    {
        // A point is the decimal sign whatever the system's language, and infinity and NaN are
        // refused.
        if (kind == typeof(float))
            return float.TryParse(name, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number)
                ? number : null;
        // Needs exactly three numbers with single blanks between: "1 2 3" fits, but a double blank
        // makes a fourth, empty part and gives null.
        if (kind == typeof(Vector3))
            return name.Split(' ').Select(static part => Parse(typeof(float), part)).ToArray() is [float x, float y, float z]
                ? new Vector3(x, y, z) : null;
        if (kind == typeof(Colour)) return Colour.TryHex(name, out var colour) ? colour : null;
        if (kind == typeof(string)) return name == "" ? null : name;
        // Case doesn't count, and of two things with the same cleaned name the first wins. If none
        // fits, the default pair has null as its value.
        var known = kinds[kind]().FirstOrDefault(thing => Clean(thing.name).Equals(Clean(name), StringComparison.OrdinalIgnoreCase)).value;
        // An empty word ends here, or the lines below would make a sound or a text without a name.
        if (known is not null || name == "") return known;
        // What the game does about a sound or a text that it lacks can be tried, too
        if (kind == typeof(AudioEventName)) return new AudioEventName(name);
        if (kind == typeof(LocalizationTermName)) return new LocalizationTermName(name);
        return null;
    }

    /// <summary>The names that go with what has been typed so far.</summary>
    public static IEnumerable<string> Suggest(Type kind, string typed, Func<object, bool> isTaken) =>
        kinds.TryGetValue(kind, out var things)
            ? things().Where(thing => isTaken(thing.value)).Select(static thing => thing.name).Where(name => Goes(name, typed)) : [];

    /// <summary>Whether all the words typed are in a name.</summary>
    public static bool Goes(string name, string typed) =>
        typed.Split(' ').All(word => Clean(name).Contains(Clean(word), StringComparison.OrdinalIgnoreCase));
}
