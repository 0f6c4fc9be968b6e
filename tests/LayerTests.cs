using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Varnhold.Skerrywar;

namespace Tests;

/// <summary>The README lists the layers of the game, the lowest first. Whoever is lower uses nobody above.</summary>
public sealed partial class LayerTests
{
    /// <summary>Who uses a higher layer all the same, and why that is better than a way around it.</summary>
    static readonly Dictionary<string, string> exceptions = new()
    {
        ["CampaignSave → island"] = "the record of a campaign holds those of its levels and of its weather",
        ["ProfileFormat → island"] = "it writes the record of a voyage, with those of its levels",
        ["DataManager → net"] = "it keeps the lists that servers send of themselves and of purchases",
        ["PlayerData → net"] = "it asks the server for what its first message doesn't bring",
        ["PrivilegeManager → net"] = "privileges are purchases that last for a while",
        ["HeroUpgradeDefinition → battle"] = "an upgrade says itself what it does to soldiers and squads",
        ["MonoHero → battle"] = "a hero's looks include the soldier from whom his others are copied",
        ["Island → battle"] = "whoever has an island finds the two sides, the raid and the squads' places there",
        ["IslandProxy → battle"] = "the island's template stands with all others",
        ["LevelNode → battle"] = "a level knows its raiders and their ships, and leads into its battle",
        ["EnvironmentManager → battle"] = "the sun only moves while there is a battle",
    };

    const BindingFlags own = BindingFlags.DeclaredOnly | BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public
        | BindingFlags.NonPublic;

    static readonly Assembly game = typeof(Island).Assembly;

    static readonly Dictionary<short, OpCode> codes =
        typeof(OpCodes).GetFields().Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value);

    [Fact]
    public void Lower_layers_use_nobody_above()
    {
        var root = Root();
        var readme = File.ReadAllText(Path.Combine(root, "README.md"));
        var layers = LayerRow().Matches(readme).Select(static row => row.Groups[1].Value).ToList();
        Dictionary<string, int> homes = [];
        foreach (var folder in Directory.GetDirectories(Path.Combine(root, "game")))
        {
            if (Path.GetFileName(folder) is "bin" or "obj") continue;
            var layer = layers.IndexOf(Path.GetFileName(folder));
            Assert.True(layer >= 0, $"The README doesn't say where {folder} belongs");
            foreach (var file in Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories))
                foreach (Match type in Declaration().Matches(File.ReadAllText(file))) homes[type.Groups[1].Value] = layer;
        }

        SortedDictionary<string, SortedSet<string>> found = [];
        foreach (var type in game.GetTypes())
        {
            if (!homes.TryGetValue(NameOf(type), out var layer)) continue;
            foreach (var used in UsedBy(type))
                if (used.Assembly == game && homes.TryGetValue(NameOf(used), out var other) && other > layer)
                {
                    var way = $"{NameOf(type)} → {layers[other]}";
                    if (!found.TryGetValue(way, out var names)) found[way] = names = [];
                    names.Add(NameOf(used));
                }
        }
        var wrong = found.Where(static use => !exceptions.ContainsKey(use.Key))
            .Select(static use => $"{use.Key}: {string.Join(", ", use.Value)}");
        Assert.Equal("", string.Join('\n', wrong));
        Assert.Empty(exceptions.Keys.Except(found.Keys));    // an exception that nobody needs any more
    }

    static string Root([CallerFilePath] string file = "") => Path.GetFullPath("..", Path.GetDirectoryName(file)!);

    [GeneratedRegex(@"^\| `game/(\w+)/`", RegexOptions.Multiline)]
    private static partial Regex LayerRow();

    [GeneratedRegex(@"^(?:\w+ )*(?:class|struct|interface|enum|record|delegate [\w<>?]+) (\w+)", RegexOptions.Multiline)]
    private static partial Regex Declaration();

    /// <summary>The name of a type as its file has it: that of the outermost type, without its parameters.</summary>
    static string NameOf(Type type)
    {
        while (type.DeclaringType is { } outer) type = outer;
        return type.Name.Split('`')[0];
    }

    /// <summary>All types that a type names: as its base, in its fields and methods, and in their code.</summary>
    static HashSet<Type> UsedBy(Type type)
    {
        HashSet<Type> used = [];
        Add(type.BaseType);
        foreach (var role in type.GetInterfaces()) Add(role);
        foreach (var field in type.GetFields(own)) Add(field.FieldType);
        foreach (var method in type.GetMembers(own).OfType<MethodBase>())
        {
            Add((method as MethodInfo)?.ReturnType);
            foreach (var parameter in method.GetParameters()) Add(parameter.ParameterType);
            foreach (var member in NamedIn(method))
            {
                Add(member as Type ?? member.DeclaringType);
                if (member is MethodInfo { IsGenericMethod: true } call)
                    foreach (var argument in call.GetGenericArguments()) Add(argument);
            }
        }
        return used;

        void Add(Type? one)
        {
            while (one is { HasElementType: true }) one = one.GetElementType();
            if (one is null || one.IsGenericParameter || !used.Add(one)) return;
            foreach (var argument in one.GetGenericArguments()) Add(argument);
        }
    }

    /// <summary>The types and members that a method's code names.</summary>
    static IEnumerable<MemberInfo> NamedIn(MethodBase method)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } bytes) yield break;
        var ofType = method.DeclaringType!.IsGenericType ? method.DeclaringType.GetGenericArguments() : null;
        var ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : null;
        for (var i = 0; i < bytes.Length;)
        {
            var code = codes[bytes[i] == 0xfe ? (short)(0xfe00 | bytes[i + 1]) : bytes[i]];
            i += code.Size;
            if (code.OperandType is OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineTok or OperandType.InlineType)
                yield return game.ManifestModule.ResolveMember(BitConverter.ToInt32(bytes, i), ofType, ofMethod)!;
            i += code.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(bytes, i),
                _ => 4,
            };
        }
    }
}
