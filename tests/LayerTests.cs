using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Varnhold.Skerrywar;

namespace Tests;

/// <summary>The README lists the layers of the game, the lowest first. Whoever is lower uses nobody above.</summary>
public sealed partial class LayerTests
{
    const BindingFlags own = BindingFlags.DeclaredOnly | BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public
        | BindingFlags.NonPublic;

    static readonly Assembly game = typeof(Island).Assembly;

    static readonly Dictionary<short, OpCode> codes =
        typeof(OpCodes).GetFields().Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value);

    /// <summary>The folders of the interface that any screen is built of, whatever it is about.</summary>
    static readonly string[] kit = ["framework", "graphics", "widgets", "scrolling", "visibility", "scaling", "effects", "adapting"];

    [Fact]
    public void Lower_layers_use_nobody_above()
    {
        var readme = File.ReadAllText(Root("README.md"));
        var layers = LayerRow().Matches(readme).Select(static row => row.Groups[1].Value).ToList();
        AssertDirection(Root("game"), folder =>
        {
            var layer = layers.IndexOf(folder);
            Assert.True(layer >= 0, $"The README doesn't say where {folder} belongs");
            return layer;
        });
    }

    [Fact]
    public void What_menus_are_built_of_knows_no_screen() =>
        AssertDirection(Root("game", "ui"), static folder => kit.Contains(folder) ? 0 : 1);

    [Fact]
    public void Tests_are_named_after_their_folder()
    {
        foreach (var folder in Directory.GetDirectories(Root("tests")).Select(static path => Path.GetFileName(path)))
            if (folder is not ("bin" or "obj"))
                Assert.All(Directory.EnumerateFiles(Root("tests", folder), "*.cs", SearchOption.AllDirectories), file =>
                    Assert.Contains($"\nnamespace Tests.{folder}", "\n" + File.ReadAllText(file), StringComparison.OrdinalIgnoreCase));
    }

    /// <param name="heightOf">The height of a folder in <paramref name="root"/>. Nothing in it may use what lies in a higher one.</param>
    static void AssertDirection(string root, Func<string, int> heightOf)
    {
        Dictionary<string, (int Height, string Folder)> homes = [];
        Dictionary<string, int> constants = [];
        List<(string Name, int Height, string Text)> files = [];
        foreach (var folder in Directory.GetDirectories(root).Select(static path => Path.GetFileName(path)))
        {
            if (folder is "bin" or "obj") continue;
            var height = heightOf(folder);
            foreach (var file in Directory.EnumerateFiles(Path.Combine(root, folder), "*.cs", SearchOption.AllDirectories))
            {
                var text = File.ReadAllText(file);
                files.Add((Path.GetFileName(file), height, text));
                foreach (Match type in Declaration().Matches(text)) homes[type.Groups[1].Value] = (height, folder);
                foreach (Match constant in Constant().Matches(text))
                    constants[$"{Path.GetFileName(file).Split('.')[0]}.{constant.Groups[1].Value}"] = height;
            }
        }

        SortedSet<string> wrong = [];
        foreach (var type in game.GetTypes())
        {
            if (!homes.TryGetValue(NameOf(type), out var home)) continue;
            foreach (var used in UsedBy(type))
                if (used.Assembly == game && homes.TryGetValue(NameOf(used), out var other) && other.Height > home.Height)
                    wrong.Add($"{NameOf(type)} uses {NameOf(used)}, which is in {other.Folder}");
        }
        // The compiler puts a constant's value in place of its name, so only the text tells.
        foreach (var (name, height, text) in files)
            foreach (Match use in Member().Matches(text))
                if (constants.TryGetValue(use.Value, out var other) && other > height) wrong.Add($"{name} uses {use.Value}");
        Assert.Equal("", string.Join('\n', wrong));
    }

    static string Root(params ReadOnlySpan<string> below) =>
        Path.Combine([Path.GetFullPath("..", Path.GetDirectoryName(Here())!), .. below]);

    static string Here([CallerFilePath] string file = "") => file;

    [GeneratedRegex(@"^\| `game/(\w+)/`", RegexOptions.Multiline)]
    private static partial Regex LayerRow();

    [GeneratedRegex(@"^(?:\w+ )*(?:class|struct|interface|enum|record|delegate [\w<>?]+) (\w+)", RegexOptions.Multiline)]
    private static partial Regex Declaration();

    [GeneratedRegex(@"^ +(?:public |internal )const \w+ (\w+) =", RegexOptions.Multiline)]
    private static partial Regex Constant();

    [GeneratedRegex(@"(?<![\w.])[A-Z]\w*\.\w+")]
    private static partial Regex Member();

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
