using ControlledRandomness;
using SpriteComposing;

namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>How a hero looks, and whom he leads: his pictures with their colours, and the soldier of whom his squad are copies.</summary>
public sealed partial class MonoHero : Component, IHeroGraphics
{
    /// <summary>Adapts its object to one hero.</summary>
    public interface IHeroSetup
    {
        /// <returns>Whether the object's other parts, and what hangs below it, come next.</returns>
        bool HeroSetup(MonoHero figure, PropertyBank bank);
    }

    /// <summary>Changes how many soldiers are drawn beside the hero.</summary>
    public interface IRankModifier
    {
        void ModifyRank(ref int rank, SerializableHeroUpgrade upgrade);
    }

    // Keys of colours, and of groups of objects that come and go
    public const string skin = "Skin", guilded = "Guilded", banner = "Banner", fold = "Fold", dimPattern = "DimPattern";
    const string alive = "Alive", dead = "Dead", blood = "Blood";

    const int agentPictureSize = 256;

    /// <summary>How much of a soldier his picture shows, from his feet up.</summary>
    const float agentPictureTop = 0.7f;

    /// <summary>How bright a banner's pattern is beside its cloth, and clothes in their folds.</summary>
    const float patternTone = 0.86f, foldTone = 0.72f;

    static readonly Colour pale = new(0.9f, 0.9f, 0.9f), faded = new(1, 1, 1, 0.5f);

    public ComposedSprite bannerSpriteGen = null!, agentSpriteMinionGen = null!, agentSpriteHeroGen = null!;
    public ComposedSprite iconHead = null!, iconBackground = null!;

    /// <summary>His soldiers in a row.</summary>
    public ComposedSprite squadSpriteGen = null!;

    public KeyedColor[] colors = [];
    public LevelColor[] levelColors = [];
    public SubscribableColor[] simpleColors = [];

    /// <summary>His soldiers, until his class says otherwise.</summary>
    public Agent defaultMinionPrefab = null!;

    /// <summary>The soldier whom others are copied from waits here.</summary>
    public Transform agentContainer = null!;

    /// <summary>All colours of the figure.</summary>
    public readonly Dictionary<string, SubscribableColor> colorTable = [];

    readonly Dictionary<string, List<SceneObject>> taggedObjects = [];
    List<SpriteRenderReference> renderReferences = [];
    HeroLifeState lifeState;
    Action<Agent>? onAgentChanged;
    RenderTexture? renderTexture;
    bool isInitialised, isDressed;

    /// <summary>Told whether he lives.</summary>
    public event Action<bool>? onAliveChanged;

    public event Action<int>? onLevelChanged;

    [NotCloned] public HeroDefinition? heroRecord;

    /// <summary>What is left to chance in the figure follows from it.</summary>
    [NotCloned] public int seed;

    /// <summary>What his soldiers are copied from.</summary>
    public Agent agent { get; private set; } = null!;

    /// <summary>With the picture of his soldier as the main texture.</summary>
    public PropertyBlock propertyBlock { get; } = new();

    public Sprite flag => Picture(bannerSpriteGen);
    public Sprite agentSpriteMinion => Picture(agentSpriteMinionGen);
    public Sprite agentSpriteHero => Picture(agentSpriteHeroGen);
    Sprite IHeroGraphics.iconHead => Picture(iconHead);
    Sprite IHeroGraphics.iconBackground => Picture(iconBackground);

    /// <summary>A figure that a worker has made joins the others, and their sheet, when its first picture is needed.</summary>
    Sprite Picture(ComposedSprite picture)
    {
        Dress();
        if (Object.Parent is null && HeroGeneratorUI.HasInstance)
        {
            HeroGeneratorUI.Instance.Adopt(this);

            // What a battle needs comes in one go, since the whole sheet is sent to the graphics card after each change.
            foreach (var needed in (ComposedSprite[])[bannerSpriteGen, agentSpriteHeroGen, agentSpriteMinionGen]) _ = needed.sprite;
        }
        return picture.sprite;
    }

    void Initialise()
    {
        if (isInitialised) return;
        isInitialised = true;
        foreach (var color in levelColors) color.color = color.Evaluate(0);
        SubscribableColor[] own = [new() { key = banner }, new() { key = dimPattern }];
        foreach (var color in (SubscribableColor[])[.. colors, .. levelColors, .. simpleColors, .. own]) colorTable.Add(color.key, color);
        agentContainer.Object.Active = false;
        renderTexture = new(agentPictureSize, agentPictureSize) { Name = Name };
        propertyBlock.Set(ShaderId.mainTexId, renderTexture);
        foreach (var group in (string[])[alive, dead, blood]) taggedObjects.Add(group, []);
        renderReferences = AllBelow<SpriteRenderReference>(inactive: true);
        SetMinionTemplate(defaultMinionPrefab);
    }

    /// <summary>Makes it the figure of a hero.</summary>
    public void Setup(HeroDefinition hero, int seed)
    {
        (heroRecord, this.seed) = (hero, seed);
        Initialise();
        colorTable[banner].SetColor(hero.color);
        colorTable[fold].SetColor(Darker(hero.color, foldTone));
        hero.properties.SetColor(banner, hero.color);
        const string pattern = banner + LooksMemory.shade;
        colorTable[pattern].SetColor(hero.properties.GetColor(pattern, () => Darker(hero.color, patternTone)));
        if (hero.allUpgrades.FindLast(static upgrade => upgrade.definition.typeEnum == HeroUpgradeTypeEnum.Trait) is { } trait
            && trait.definition.uniqueId.Contains("ExtraArmor", StringComparison.Ordinal)) hero.properties.AddTag("Base", "Helmut");
        ChooseColors(hero.properties);
        for (var steps = SetLifeState(hero.IsAlive, memorial: true); steps.MoveNext();) { }
    }

    static Colour Darker(Colour color, float tone)
    {
        var (hue, saturation, value) = color.ToHsv();
        return Colour.FromHsv(hue, saturation, value * tone);
    }

    /// <summary>Leaves of all that heroes may look like what this one does. It waits until the first picture is needed.</summary>
    public void Dress()
    {
        if (isDressed || heroRecord is null) return;
        isDressed = true;
        RunHeroSetup(Object, heroRecord.properties);
        SetTaggedActive(alive, lifeState == HeroLifeState.Alive);
        SetTaggedActive(dead, lifeState != HeroLifeState.Alive);
    }

    /// <summary>Colours that nobody chose for him are drawn, once.</summary>
    void ChooseColors(PropertyBank bank)
    {
        var chance = new Chance(seed);
        foreach (var color in colors)
        {
            if (color.choices.Length == 0) continue;
            var tone = color.choices[chance.Int(color.choices.Length)];
            color.defaultColor = bank.GetColor(color.key, () => tone.light);
            if (Array.Find(colors, other => other.shadeOf == color.key) is not { } shade) continue;
            shade.defaultColor = bank.GetColor(shade.key, () => tone.shade);
        }
    }

    /// <summary>Adapts an object, and all below it, to the hero. The last child comes first, since some leave their parents.</summary>
    public void RunHeroSetup(SceneObject? root, PropertyBank bank)
    {
        if (root.Alive() is null) return;
        foreach (var part in root!.Components.OfType<IOnGenerate>().ToArray()) part.OnGenerate(bank, seed);
        foreach (var part in root.Components.OfType<IHeroSetup>().ToArray())
            if (!part.HeroSetup(this, bank)) return;
        for (var i = root.Children.Count - 1; i >= 0; i--)
            if (root.Children[i] != agentContainer.Object) RunHeroSetup(root.Children[i], bank);
    }

    /// <summary>His soldiers become copies of somebody else.</summary>
    public void SetMinionTemplate(Agent template)
    {
        if (agent.IsAlive()) agent.Object.Destroy();
        agentSpriteMinionGen.SetDirty();
        agentSpriteHeroGen.SetDirty();
        agent = template.Object.Clone(agentContainer.Object).Get<Agent>()!;
        agent.Transform.LocalPosition = Vector3.Zero;
        onAgentChanged?.Invoke(agent);
    }

    /// <summary>Called whenever his soldiers are copied from somebody else than before.</summary>
    public void AddAgentChangedListener(Action<Agent> listener) => onAgentChanged += listener;

    public void SetLevel(int level)
    {
        onLevelChanged?.Invoke(level);
        foreach (var color in levelColors) color.ApplyLevel(level);
        if (!agent.IsAlive()) return;
        agent.SetLevel(heroRecord!.GetClassLevel());
        agent.UpdateVisuals();
    }

    /// <summary>Shows him as he is, as he fell, or as he is remembered. To be stepped, since much changes at once.</summary>
    public IEnumerator SetLifeState(bool isAlive, bool memorial)
    {
        var next = isAlive ? HeroLifeState.Alive : memorial ? HeroLifeState.Memorial : HeroLifeState.Killed;
        if (next == lifeState) yield break;
        lifeState = next;
        SetTaggedActive(alive, isAlive);
        yield return null;
        SetTaggedActive(dead, !isAlive);
        yield return null;
        onAliveChanged?.Invoke(isAlive);
        yield return null;
        var isDimmed = next == HeroLifeState.Memorial;
        colorTable[dimPattern].SetColor(isDimmed ? faded : Colour.White);
        foreach (var color in colors)
            if (color.key != guilded) color.SetColor(color.key == skin && !isAlive || isDimmed ? pale : color.defaultColor);
        foreach (var picture in (ComposedSprite[])[iconHead, iconBackground, bannerSpriteGen]) picture.SetDirty();
    }

    /// <summary>Counts anew how many soldiers are drawn beside him.</summary>
    public void UpdateRank() => UpdateRank(heroRecord!.allUpgrades);

    void UpdateRank(List<SerializableHeroUpgrade> upgrades)
    {
        var count = 0;
        foreach (var upgrade in upgrades) (upgrade.definition as IRankModifier)?.ModifyRank(ref count, upgrade);
        foreach (var reference in renderReferences) reference.extraCount = count;
    }

    /// <summary>Puts an object into a group that comes and goes together.</summary>
    public void RegisterTagged(string tag, SceneObject thing)
    {
        if (!taggedObjects.TryGetValue(tag, out var group)) taggedObjects.Add(tag, group = []);
        group.Add(thing);
    }

    void SetTaggedActive(string tag, bool active)
    {
        if (!taggedObjects.TryGetValue(tag, out var group)) return;
        foreach (var thing in group)
            if (thing.IsAlive()) thing.Active = active;
    }

    /// <summary>Paints one of his soldiers, as he stands there now, into <see cref="propertyBlock"/>'s texture.</summary>
    public RenderTexture PaintAgent()
    {
        AgentTextureBaker.Instance.BakeAgent(agent, 0, agentPictureTop, renderTexture!);
        return renderTexture!;
    }

    /// <summary>His people as they are now, for menus: better armed and more of them, the further he has come.</summary>
    public Sprite PaintSquad()
    {
        agent.GetBelow<SpriteAnimator>(inactive: true)!.partSprite = agentSpriteMinion;
        PaintAgent();
        squadSpriteGen.SetDirty();
        return Picture(squadSpriteGen);
    }

    public void ReleaseRenderTexture() => renderTexture?.Release();

    protected override void OnDestroy() => ReleaseRenderTexture();
}
