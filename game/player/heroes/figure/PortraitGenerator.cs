namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>Makes new faces out of the parts of a few drawn ones, to see what else people could look like.</summary>
public sealed class PortraitGenerator : Component
{
    const int batchSize = 100;
    const float farApart = 3;

    /// <summary>The drawn faces hang below it.</summary>
    public Transform templateRoot = null!;

    readonly List<PartLibrary> libraries = [];

    /// <summary>The parts of one face by name. Eyes and hands come in twos.</summary>
    sealed class PartLibrary
    {
        readonly Dictionary<string, List<SceneObject>> partsByName = [];

        public PartLibrary(SceneObject template) => Add(template);

        void Add(SceneObject part)
        {
            if (!partsByName.TryGetValue(part.Name, out var namesakes)) partsByName.Add(part.Name, namesakes = []);
            namesakes.Add(part);
            foreach (var child in part.Children)
                if (child.Active) Add(child);
        }

        /// <summary>Parts of a name; null if their number is not the one asked for.</summary>
        public List<SceneObject>? Find(string name, int count) =>
            partsByName.GetValueOrDefault(name) is { } parts && parts.Count == count ? parts : null;
    }

    protected override void OnStart()
    {
        foreach (var template in templateRoot.Object.Children) libraries.Add(new(template));
        if (libraries.Count > 0) StartRoutine(GenerateBatch());
    }

    IEnumerator GenerateBatch()
    {
        var container = Object.Add(new SceneObject("GeneratedCharacters"));
        for (var i = 0; i < batchSize; i++)
            for (var steps = GenerateCharacter(container, new(farApart * i, 0, 0)); steps.MoveNext();)
            {
                LoggerHelper.Info(steps.Current.text!);
                yield return null;
            }
    }

    public IEnumerator<GenInfo> GenerateCharacter(SceneObject container, Vector3 position)
    {
        var templates = templateRoot.Object.Children;
        var character = templates[Chance.Main.Int(templates.Count)].Clone(container);
        character.Transform.LocalPosition = position;
        return SwapParts(character, character);
    }

    /// <summary>Exchanges parts. All parts of one name come from the same donor, wherever they are.</summary>
    IEnumerator<GenInfo> SwapParts(SceneObject character, SceneObject node)
    {
        for (var i = 0; i < node.Children.Count; i++)
        {
            var name = node.Children[i].Name;
            yield return new("Finding " + name);
            var matches = new List<SceneObject>();
            foreach (var part in character.Children) Collect(part, name, matches);
            var first = Chance.Main.Int(libraries.Count);
            var donor = Enumerable.Range(first, libraries.Count)
                .Select(k => libraries[k % libraries.Count].Find(name, matches.Count)).FirstOrDefault(static parts => parts is not null);
            if (donor is null) continue;
            yield return new("Swapping " + name);
            for (var j = 0; j < matches.Count; j++) Replace(matches[j], donor[j]);
        }
        for (var i = 0; i < node.Children.Count; i++)
            for (var steps = SwapParts(character, node.Children[i]); steps.MoveNext();) yield return steps.Current;
    }

    static void Collect(SceneObject node, string name, List<SceneObject> found)
    {
        if (!node.Active) return;
        if (node.Name == name) found.Add(node);
        foreach (var child in node.Children) Collect(child, name, found);
    }

    static void Replace(SceneObject old, SceneObject pattern)
    {
        if (old.IsDestroyed) return;    // it was removed together with the part that it hung below
        var (place, index) = (old.Transform, old.SiblingIndex);
        var part = pattern.Clone(old.Parent);
        (part.Transform.LocalPosition, part.Transform.LocalRotation, part.Transform.LocalScale) =
            (place.LocalPosition, place.LocalRotation, place.LocalScale);
        part.SiblingIndex = index;
        LoggerHelper.Info("Destroying old " + old.Name);
        old.Destroy();
    }
}
