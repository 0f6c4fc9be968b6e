using ControlledRandomness;
using SpriteComposing;

namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>
/// The looks of a hero and his squad: his pictures with their colours, and the soldier from whom his soldiers are copied.
/// </summary>
public sealed partial class MonoHero : Component, IHeroGraphics
{
    /// <summary>A part that adapts its object to one hero.</summary>
    public interface IHeroSetup
    {
        /// <returns>Whether the object's other parts are adapted next, and all that hangs below it.</returns>
        bool HeroSetup(MonoHero figure, PropertyBank bank);
    }

    /// <summary>An upgrade that changes how many soldiers are drawn beside the hero.</summary>
    public interface IRankModifier
    {
        void ModifyRank(ref int rank, SerializableHeroUpgrade upgrade);
    }

    // Keys of colours, and of groups of objects that are shown or hidden together
    public const string skin = "Skin", guilded = "Guilded", banner = "Banner", fold = "Fold", dimPattern = "DimPattern";
    const string alive = "Alive", dead = "Dead", blood = "Blood";

    const int agentPictureSize = 256;

    /// <summary>Share of a soldier's height that his picture shows, from the feet up.</summary>
    const float agentPictureTop = 0.7f;

    public ComposedSprite bannerSpriteGen = null!, agentSpriteMinionGen = null!, agentSpriteHeroGen = null!;
    public ComposedSprite iconHead = null!, iconBackground = null!;

    /// <summary>The picture of the hero's soldiers in a row.</summary>
    public ComposedSprite squadSpriteGen = null!;

    public KeyedColor[] colors = [];
    public LevelColor[] levelColors = [];
    public SubscribableColor[] simpleColors = [];

    /// <summary>The hero's soldiers, unless his class brings others.</summary>
    public Soldier defaultMinionPrefab = null!;

    /// <summary>Holds the soldier from whom others are copied.</summary>
    public Transform agentContainer = null!;

    /// <summary>All colours of the figure.</summary>
    public readonly Dictionary<string, SubscribableColor> colorTable = [];

    readonly Dictionary<string, List<SceneObject>> taggedObjects = [];
    List<SpriteRenderReference> renderReferences = [];
    HeroLifeState lifeState;
    Action<Soldier>? onAgentChanged;
    RenderTexture? renderTexture;
    bool isInitialised, isDressed;

    /// <summary>Heard with whether the hero lives, when that has changed.</summary>
    public event Action<bool>? onAliveChanged;

    public event Action<int>? onLevelChanged;

    [NotCloned] public HeroDefinition? heroRecord;

    /// <summary>The number from which everything follows that is left to chance in the figure.</summary>
    [NotCloned] public int seed;

    /// <summary>The soldier from whom the hero's soldiers are copied.</summary>
    public Soldier agent { get; private set; } = null!;

    /// <summary>Values for drawing the hero's soldier, with his picture as the main texture.</summary>
    public PropertyBlock propertyBlock { get; } = new();

    public Sprite flag => Picture(bannerSpriteGen);
    public Sprite agentSpriteMinion => Picture(agentSpriteMinionGen);
    public Sprite agentSpriteHero => Picture(agentSpriteHeroGen);
    Sprite IHeroGraphics.iconHead => Picture(iconHead);
    Sprite IHeroGraphics.iconBackground => Picture(iconBackground);

    Sprite Picture(ComposedSprite picture)
    {
        Dress();
        return picture.sprite;
    }

    /// <summary>Makes the lists ready that figures need while they are put together.</summary>
    public static void PrewarmPools() => ListPool<GenOption>.Prewarm(32, 1);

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

    /// <summary>Shows a hero with all that he has learnt, and forgets what it showed before.</summary>
    public void Show(HeroDefinition hero, int seed)
    {
        onAgentChanged = null;
        if (isInitialised) SetMinionTemplate(defaultMinionPrefab);
        Setup(hero, seed);
        hero.monoHero = this;
        foreach (var upgrade in hero.allUpgrades) upgrade.definition.ApplyToFigure(this, upgrade.level);
        UpdateRank();
    }

    /// <summary>
    /// Paints what a battle needs in one go, since the sheet that all heroes share is sent to the graphics card after each change.
    /// </summary>
    public void Paint()
    {
        foreach (var picture in (ComposedSprite[])[bannerSpriteGen, agentSpriteHeroGen, agentSpriteMinionGen])
            _ = Picture(picture);
    }

    /// <summary>Makes this the figure of a hero.</summary>
    public void Setup(HeroDefinition hero, int seed)
    {
        (heroRecord, this.seed) = (hero, seed);
        Initialise();
        hero.properties.SetColor(banner, hero.color);
        colorTable[fold].SetColor(Darker(hero.color, foldTone));
        ColourBanner();
        if (hero.allUpgrades.FindLast(static upgrade => upgrade.definition.typeEnum == HeroUpgradeTypeEnum.Trait) is { } trait
            && trait.definition.uniqueId.Contains("ExtraArmor", StringComparison.Ordinal)) hero.properties.AddTag("Base", "Helmut");
        ChooseColors(hero.properties);
        ShowAs(hero.IsAlive ? HeroLifeState.Alive : HeroLifeState.Memorial);
    }

    /// <summary>Removes all parts that this hero does not have. It waits until the first picture is needed.</summary>
    public void Dress()
    {
        if (isDressed || heroRecord is null) return;
        isDressed = true;
        RunHeroSetup(Object, heroRecord.properties);
        SetTaggedActive(alive, lifeState == HeroLifeState.Alive);
        SetTaggedActive(dead, lifeState != HeroLifeState.Alive);
    }

    /// <summary>Adapts an object and all below it to the hero. The last child comes first, since some leave their parents.</summary>
    public void RunHeroSetup(SceneObject? root, PropertyBank bank)
    {
        if (root.Alive() is null) return;
        foreach (var part in root!.Components.OfType<IOnGenerate>().ToArray()) part.OnGenerate(bank, seed);
        foreach (var part in root.Components.OfType<IHeroSetup>().ToArray())
            if (!part.HeroSetup(this, bank)) return;
        for (var i = root.Children.Count - 1; i >= 0; i--)
            if (root.Children[i] != agentContainer.Object) RunHeroSetup(root.Children[i], bank);
    }

    /// <summary>Changes the soldier from whom the hero's soldiers are copied.</summary>
    public void SetMinionTemplate(Soldier template)
    {
        if (agent.IsAlive()) agent.Object.Destroy();
        agentSpriteMinionGen.SetDirty();
        agentSpriteHeroGen.SetDirty();
        agent = template.Object.Clone(agentContainer.Object).Get<Soldier>()!;
        agent.Transform.LocalPosition = Vector3.Zero;
        onAgentChanged?.Invoke(agent);
    }

    /// <summary>The listener is called whenever the hero's soldiers are copied from another one.</summary>
    public void AddAgentChangedListener(Action<Soldier> listener) => onAgentChanged += listener;

    public void SetLevel(int level)
    {
        onLevelChanged?.Invoke(level);
        bannerSpriteGen.SetDirty();
        foreach (var color in levelColors) color.ApplyLevel(level);
        if (!agent.IsAlive()) return;
        agent.SetLevel(level);
        agent.UpdateVisuals();
    }

    /// <summary>Changes at once how the hero is shown.</summary>
    public void ShowAs(HeroLifeState state)
    {
        for (var steps = SetLifeState(state == HeroLifeState.Alive, state == HeroLifeState.Memorial); steps.MoveNext();) { }
    }

    /// <summary>Shows the hero as he is, as he fell, or as he is remembered. To be run in steps, since much changes at once.</summary>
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
        ColourBanner();
        foreach (var color in colors)
        {
            if (color.key == guilded) continue;
            var isPale = isDimmed || !isAlive && (color.key == skin || color.shadeOf == skin);
            color.SetColor(!isPale ? color.defaultColor : color.shadeOf.Length > 0 ? paleShade : pale);
        }
        foreach (var picture in (ComposedSprite[])[iconHead, iconBackground, bannerSpriteGen]) picture.SetDirty();
    }

    /// <summary>Counts anew how many soldiers are drawn beside the hero.</summary>
    public void UpdateRank() => UpdateRank(heroRecord!.allUpgrades);

    void UpdateRank(List<SerializableHeroUpgrade> upgrades)
    {
        var count = 0;
        foreach (var upgrade in upgrades) (upgrade.definition as IRankModifier)?.ModifyRank(ref count, upgrade);
        foreach (var reference in renderReferences) reference.extraCount = count;
    }

    /// <summary>Adds an object to a group that is shown or hidden together.</summary>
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

    /// <summary>Paints one of the hero's soldiers, as he stands now, into the texture of <see cref="propertyBlock"/>.</summary>
    public RenderTexture PaintAgent()
    {
        AgentTextureBaker.Instance.BakeAgent(agent, 0, agentPictureTop, renderTexture!);
        return renderTexture!;
    }

    /// <summary>A picture of the hero's people for menus. The further he has come, the more they are, and the better armed.</summary>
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
