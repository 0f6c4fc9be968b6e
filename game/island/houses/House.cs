using System.Runtime.InteropServices;

namespace Varnhold.Skerrywar;

/// <summary>A house that raiders burn and defenders save.</summary>
/// <remarks>
/// Torches add to its <see cref="fire"/>, which dies down once the arsonists have gone. A torch thrown while the fire is
/// above 1 brings the house down when it lands. How much a torch adds, and how often one flies, stands in
/// <see cref="CampaignDifficultySettings"/>.
/// </remarks>
public sealed class House : Component
{
    /// <summary>The fire at which the next torch is the last one.</summary>
    const float collapseFire = 1;

    const float secondsToCool = 6;

    /// <summary>How solid a house is for light and wind.</summary>
    const float solidity = 0.7f;

    const string burningSound = "Sfx/House/Fire", alarmSound = "Sfx/House/Alarm";
    static readonly AudioEventReference usualDestroyedSound = "Sfx/House/Destroyed";
    static readonly ShaderId fireId = "_Fire", charId = "_Char", glowId = "_Glow";
    static readonly int fireParameter = Animator.Id("Fire"), pillagedParameter = Animator.Id("Pillaged");

    // Set by the template

    /// <summary>The kind of house, by its number.</summary>
    public int houseType;

    public int coins = 1;

    /// <summary>Where the people of the house go in and out, and the ground it stands on, both in its own space.</summary>
    public Vector3 doorPoint;
    public Box navBounds;

    /// <summary>Knows "Fire" and "Pillaged", and calls <see cref="Done"/> when the house has come down.</summary>
    public Animator? animator;

    public AudioEventReference? destroyedSound;

    /// <summary>The walls and the roof, and the smoke from the chimney while all is well.</summary>
    public MeshRenderer? body;
    public ParticleEffect? hearth;

    /// <summary>The glow of the air while the house burns.</summary>
    public MeshRenderer? halo;

    /// <summary>A torch has landed.</summary>
    public event Action? onHit;

    /// <summary>Told when the house has come down.</summary>
    public event Action? onDone;
    public event Action<SceneObject>? onDoneWithObject;

    readonly PropertyBlock properties = new();
    readonly AgentStateRoot stateRoot = new(6);
    AgentState intact = null!, burning = null!, destroying = null!, pillaged = null!,
        fireAudio = null!, anySmoothFire = null!, invulnerable = null!;

    /// <summary>How much fire is seen and heard, which follows the fire itself softly.</summary>
    public float fireIntensity { get; private set; }

    FloatTargetAnimator fireAnim = null!;

    Village village = null!;
    WindSmoke? smoke;
    bool fireAudioMuted;
    Component? stuckTorch;

    /// <summary>Seconds, more or less, until the next arsonist may throw.</summary>
    float pillageTimer;

    public bool isBuilt { get; private set; }

    public float fire { get; set; }

    /// <summary>The raiders who are burning the house, in the order of their turns. They come and go by themselves.</summary>
    public readonly List<Component> arsonists = [];

    public BoxCollider houseCollider { get; private set; } = null!;

    public Box worldBounds { get; private set; }

    /// <summary>What is saved about the house, as it is when it was built.</summary>
    public HouseState record => new(coins, houseType, worldBounds);

    /// <summary>The point that torches are aimed at.</summary>
    public Vector3 smokePoint { get; private set; }

    /// <summary>The ways to the house from everywhere on the island.</summary>
    public DistanceField distanceField { get; private set; } = null!;

    public NavPos navPos { get; private set; }

    public NavVertex doorVertex { get; private set; } = null!;

    /// <summary>The coins of the house appear below this object.</summary>
    public Transform coinContainer { get; private set; } = null!;

    public bool IsStanding => intact.isActive && !destroying.isActive;

    public bool IsBurning => burning.isActive;

    public bool IsCollapsed => pillaged.isActive || destroying.isActive;

    /// <summary>Whether nothing can save the house any more. Once a battle is decided, a last torch no longer brings it down.</summary>
    public bool IsLost => pillaged.isActive || destroying.isActive && !invulnerable.isActive;

    /// <summary>How much the house shines, to say that something can be done with it. Animation clips change it.</summary>
    [NotCloned]
    public float glow
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            properties.Set(glowId, value);
            body?.SetProperties(properties);
        }
    }

    /// <summary>The ground that the house stands on, in the world.</summary>
    Box Ground => Box.Between(Transform.TransformPoint(navBounds.Min), Transform.TransformPoint(navBounds.Max));

    public bool HasNavigationVertexInside(NavigationMesh mesh)
    {
        var ground = Ground;
        foreach (var vertex in mesh.vertices)
            if (ground.Contains(vertex.position)) return true;
        return false;
    }

    /// <summary>Settles the house on its island, once. The island must have walkable ground.</summary>
    public void Build(NavigationMesh mesh, Village village)
    {
        this.village = village;
        smoke = GetBelow<WindSmoke>(inactive: true);
        smokePoint = (smoke?.Transform ?? Transform).Position;
        BuildStates();
        FindGround(mesh);

        houseCollider = GetBelow<BoxCollider>(inactive: true)!;
        houseCollider.Enabled = true;
        worldBounds = houseCollider.Bounds;
        village.island!.voxelSpace.AddVolume(worldBounds, solidity);

        var container = new SceneObject("CoinContainer");
        Object.Add(container);
        coinContainer = container.Transform;
        coinContainer.Position = smokePoint;
        isBuilt = true;
    }

    void BuildStates()
    {
        var root = stateRoot.rootState;
        intact = new("Intact", root, active: true, exclusive: true);
        burning = new("Burning", intact);
        destroying = new("Destroying", intact);
        pillaged = new("Pillaged", root, exclusive: true);
        fireAudio = new("FireAudio", root);
        anySmoothFire = new("AnySmoothFire", root);
        invulnerable = new("Invulnerable", root);

        fireAnim = new(() => fireIntensity, ShowFire, root, new LerpTowards(1, 1));
        pillaged.onActiveChanged += value =>
        {
            animator?.Set(pillagedParameter, value);
            ShowDamage();
        };
        intact.onExit += () => fireAnim.Target = 0;
        intact.AddUpdate(RunPillageTimer);
        burning.onEnter += () => AudioEventWrapper.PostEvent(alarmSound, this);
        burning.onExit += () => fireAnim.Target = 0;
        burning.AddUpdate(Burn);
        fireAudio.onEnter += () =>
        {
            AudioEventWrapper.PostEvent(burningSound, this);
            TellFireSound();
        };
        fireAudio.AddUpdate(TellFireSound);
        fireAudio.onExit += () => AudioEventWrapper.PostEvent(burningSound, this, AudioAction.Stop);
        anySmoothFire.onActiveChanged += value => fireAudio.SetActive(value && !fireAudioMuted);
    }

    void FindGround(NavigationMesh mesh)
    {
        var (ground, nearest) = (Ground, float.MaxValue);
        var inside = ListPool<int>.Get(16);
        foreach (var vertex in mesh.vertices)
        {
            if (!ground.Contains(vertex.position)) continue;
            inside.Add(vertex.index);
            var distance = Vector3.DistanceSquared(Transform.InverseTransformPoint(vertex.position), doorPoint);
            if (distance >= nearest) continue;
            nearest = distance;
            doorVertex = vertex;
        }
        distanceField = new(mesh, CollectionsMarshal.AsSpan(inside), "house");
        navPos = new(mesh.vertices[inside[0]]);
        ListPool<int>.Release(inside);
    }

    protected override void OnUpdate()
    {
        if (isBuilt) stateRoot.UpdateStates();
    }

    // Fire

    public void TorchThrown(Component torch)
    {
        if (fire <= collapseFire) return;
        destroying.Activate();
        stuckTorch = torch;
    }

    public void TorchLanded(Component torch)
    {
        onHit?.Invoke();
        if (torch == stuckTorch || destroying.isActive) Collapse();
        else
        {
            burning.Activate();
            fire += village.torchDamage;
        }
    }

    void Collapse()
    {
        if (invulnerable.isActive) return;
        pillaged.Activate();
        AudioEventWrapper.PostEvent(destroyedSound ?? usualDestroyedSound, this);
        stuckTorch = null;
        PaintScorch();
    }

    /// <summary>Paints burnt ground all around the house.</summary>
    public void PaintScorch()
    {
        var scorched = worldBounds with { HalfSize = worldBounds.HalfSize + new Vector3(0.4f, 0.2f, 0.4f) };
        village.island!.painter.Paint(scorched, Painter.sootColor);
    }

    /// <summary>Called by the animation when the house has come down.</summary>
    public void Done()
    {
        onDone?.Invoke();
        village.HouseDone(this);
        PutOut();
        onDoneWithObject?.Invoke(Object);
    }

    void Burn()
    {
        if (arsonists.Count == 0)
        {
            fire -= Time.Delta / secondsToCool;
            if (fire < 0)
            {
                fire = 0;
                burning.Deactivate();
            }
        }
        fireAnim.Target = fire;
    }

    void PutOut()
    {
        fireAnim.Target = 0;
        fireAnim.Complete();
    }

    void ShowFire(float intensity)
    {
        fireIntensity = intensity;
        if (smoke is not null)
        {
            smoke.SetFloat(fireId, intensity);
            smoke.Object.Active = intensity > 0;
        }
        anySmoothFire.SetActive(intensity > 0);
        animator?.Set(fireParameter, intensity);
        ShowDamage();
    }

    void ShowDamage()
    {
        const float mostWhileStanding = 0.6f;
        properties.Set(fireId, fireIntensity);
        properties.Set(charId, pillaged.isActive ? 1 : Math.Min(fireIntensity * mostWhileStanding, mostWhileStanding));
        body?.SetProperties(properties);
        if (halo is not null)
        {
            halo.SetProperties(properties);
            halo.Enabled = fireIntensity > 0;
        }
        if (hearth is null || hearth.IsEmitting == (fireIntensity == 0 && !pillaged.isActive)) return;
        if (hearth.IsEmitting) hearth.Stop();
        else hearth.Play();
    }

    /// <summary>Lets the smoke of the chimney go with the wind.</summary>
    public void SetWind(Vector3 direction)
    {
        if (hearth is not null) hearth.Pull = direction * 0.35f;
    }

    void TellFireSound() => Sounds.SetParameter(burningSound, "Intensity", fireIntensity, Object);

    public void MuteFireAudio(bool mute)
    {
        fireAudioMuted = mute;
        fireAudio.SetActive(!mute && anySmoothFire.isActive);
    }

    /// <summary>Keeps the house from coming down, since the battle is decided. It may burn on.</summary>
    public void MakeInvulnerable() => invulnerable.Activate();

    // Arsonists

    /// <summary>Whether an arsonist may throw now. Then it is the next one's turn.</summary>
    public bool TryTakeTurn(Component arsonist)
    {
        if (pillageTimer > 0 || !IsStanding || arsonists.Count == 0 || arsonists[0] != arsonist) return false;
        arsonists.RemoveAt(0);
        arsonists.Add(arsonist);
        pillageTimer += 1;
        return true;
    }

    void RunPillageTimer()
    {
        if (destroying.isActive || pillageTimer <= 0) return;
        pillageTimer = Math.Clamp(pillageTimer - Time.Delta * village.timerPerArsonist.At(arsonists.Count), 0, 1);
    }

    /// <summary>Makes the house as good as new, for another battle.</summary>
    public void Reset()
    {
        foreach (var effect in AllBelow<ParticleEffect>()) effect.Clear();
        StopRoutines();
        PutOut();
        fire = 0;
        invulnerable.Deactivate();
        intact.Activate();
        burning.Deactivate();
        destroying.Deactivate();
        anySmoothFire.Deactivate();
        fireAudio.Deactivate();
        ShowFire(0);
        fireAudioMuted = false;
        stuckTorch = null;
        coinContainer.Position = smokePoint;
    }

    protected override void OnDestroy()
    {
        arsonists.Clear();
        stateRoot.Clear();
    }
}
