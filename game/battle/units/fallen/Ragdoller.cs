namespace Varnhold.Skerrywar;

/// <summary>
/// Lets a soldier be thrown through the air, off a cliff or a ship. He gets up again, drowns, or dies where he comes down.
/// </summary>
public sealed class Ragdoller : AgentComponent
{
    /// <summary>
    /// A soldier who runs into the rim of the ground slower than this stays on it. The factor is for ships, which have a rail.
    /// </summary>
    const float leastFallSpeed = 2, railFactor = 0.8f;

    /// <summary>Upward speed that carries a falling soldier over the rim.</summary>
    const float fallLift = 0.67f;

    /// <summary>Speed into the ground, in units a second, that nobody survives.</summary>
    const float deadlyImpact = 12;

    /// <summary>Depth below the surface at which a soldier drowns.</summary>
    const float drowningDepth = 0.1f;

    /// <summary>Squares of the distances from walkable ground at which a soldier can land there, and a dead one lie.</summary>
    const float landingReach = 0.4f, lyingReach = 0.04f;

    const float shortestFlight = 0.2f;

    /// <summary>A soldier who moves up slower than this lies on the ground: there he is never quite still.</summary>
    const float trembling = 0.05f;

    /// <summary>Share of his speed in the air that a soldier keeps on the ground.</summary>
    const float speedKept = 0.2f;

    static readonly int ragdollAnim = Animator.Id("Ragdoll"), riseAnim = Animator.Id("Rise");
    static readonly AudioEventReference fallSound = "Sfx/Fall/Fall", landSound = "Sfx/Fall/Land", waterSound = "Sfx/Fall/Water";

    public bool canFallOffShip = true;

    Ragdoll? ragdoll;

    /// <summary>The ground from which the soldier was thrown. If it is a ship's deck, he may lie there when he is dead.</summary>
    NavigationMesh? origin;

    public AgentState ragdollState { get; private set; } = null!;
    public AgentState riseState { get; private set; } = null!;

    Agent agent => GetAgent()!;

    Death? death => Get<Death>();

    /// <summary>Whether the soldier has hardly left the ground. He can't get up yet, but a hop kills nobody either.</summary>
    bool isJustThrown => agent.alive.isActive && ragdollState.timeActive < shortestFlight;

    protected override void Setup()
    {
        ragdollState = new("Ragdoll", agent.navigation, exclusive: true);
        riseState = new("Rise", agent.exclusives, exclusive: true);
        ragdollState.onActiveChanged += agent.SuspendMoveAnimate;
        riseState.onActiveChanged += agent.SuspendMoveAnimate;
        riseState.onEnter += () => agent.body.slideState.Activate();
        riseState.onEnter += () => agent.PlayAnimation(riseAnim, 0);
        riseState.AddUpdate(() => { if (agent.AnimationFinished) riseState.Deactivate(); });
        riseState.onExit += () => agent.body.slideState.Deactivate();
        ragdollState.AddUpdate(FollowRagdoll);
    }

    /// <summary>Called when the soldier has run into the rim of his ground. Lets him fall if he is fast enough.</summary>
    /// <param name="speed">His speed out over the rim.</param>
    public bool TryFall(float speed)
    {
        if (!agent.navPos.hasIsland) speed *= canFallOffShip ? railFactor : 0;
        if (speed < leastFallSpeed || ragdoll is not null) return false;
        return Launch(agent.knockback + agent.navPos.transform!.TransformDirection(agent.navPos.normal) * fallLift);
    }

    /// <summary>Throws the soldier, also once more while he flies.</summary>
    /// <returns>False if too many soldiers fly already.</returns>
    public bool Launch(Vector3 velocity)
    {
        if (ragdoll is null && agent.navPos.isValid) origin = agent.navPos.mesh;
        Release();
        if (PrefabManager.Instance.ragdoll.Alive()?.GetInstance<Ragdoll>() is not { } ball) return false;
        ragdoll = ball;
        ragdollState.Activate();
        agent.PlayAnimation(ragdollAnim, Chance.Main.Float());
        ball.owner = this;
        ball.ball.Radius = agent.Radius;
        ball.body.Mass = agent.Mass;
        ball.Transform.SetPose(Transform.Position + Vector3.UnitY * agent.CentreHeight, Transform.Rotation);
        ball.body.Kinematic = false;
        ball.body.Velocity = velocity;
        agent.body.SetOpacity(1);
        Object.SetParent(agent.faction.island?.runContainer?.Object);
        agent.navPos.Clear();
        agent.knockback = Vector3.Zero;
        FightSounds.PlayCombatEvent(fallSound, agent);
        return true;
    }

    void FollowRagdoll()
    {
        if (ragdoll.Alive() is not { } ball) return;
        var place = ball.Transform.Position;
        Transform.Position = place - Transform.Up * agent.CentreHeight;
        if (place.Y < WorldConstants.waterLevel - drowningDepth) Drown(place);
        else if (!isJustThrown && (ball.body.Velocity.Equals(Vector3.Zero) || ball.body.IsAsleep) && !TryLand()) Land(null);
    }

    void Drown(Vector3 place)
    {
        PrefabManager.Instance.splash?.PlayAt(place with { Y = WorldConstants.waterLevel }, Vector3.UnitY);
        AudioEventWrapper.PostEvent(waterSound, agent);    // at once, for he is gone before his turn among the blows would come
        Perish();
        Release();
        agent.Despawn();    // the sea keeps him
    }

    /// <summary>Lets a soldier be dead whom his flight has killed. It counts for those who have thrown him.</summary>
    void Perish()
    {
        if (!agent.alive.isActive) return;
        agent.dead.Activate();
        agent.squad.OnAgentDied(agent);
        Get<VikingAgent>()?.ReportFall();
    }

    public void OnContact(Contact contact)
    {
        if (ragdoll is null) return;
        if (agent.dead.isActive || Vector3.Dot(contact.Normal, -contact.RelativeVelocity) > deadlyImpact)
        {
            Land(contact);
            return;
        }
        DustParticles.Emit(contact.Point, contact.Normal);
        agent.PlayAnimation(ragdollAnim, Chance.Main.Float());
        OnContactStay(contact);
    }

    public void OnContactStay(Contact contact)
    {
        if (ragdoll.Alive() is not { } ball || contact.Normal.Y <= 0 || isJustThrown) return;
        var (speed, isRising) = (ball.body.Velocity.LengthSquared(), ball.body.Velocity.Y > trembling);
        if (speed < 1 && !isRising && !TryLand() && speed < 0.04f) Land(contact);
    }

    /// <summary>Lets the soldier get to his feet, if there is ground below them.</summary>
    public bool TryLand()
    {
        if (agent.dead.isActive || ragdollState.timeActive < shortestFlight) return false;
        var ball = ragdoll!;
        // Nobody gets up on a deck: he would have no way ashore, and nobody could reach him
        var place = Near(agent.faction.island?.navigationMesh, ball.Transform.Position, landingReach);
        if (!place.isValid) return false;
        agent.knockback = ball.body.Velocity * speedKept;
        agent.navPos = place;
        agent.body.SetOpacity(place);
        var forward = Transform.Forward;
        riseState.Activate();
        agent.FaceDirection(forward);
        Object.SetParent(place.transform!.Object);
        Transform.Position = place.worldPosition;
        Release();
        FightSounds.PlayCombatEvent(landSound, agent);
        return true;
    }

    /// <summary>The place on a ground that is nearest to a point, if it is near enough.</summary>
    /// <param name="reach">Square of the distance from which on there is none.</param>
    static NavPos Near(NavigationMesh? ground, Vector3 point, float reach)
    {
        if (ground.Alive() is null) return NavPos.empty;
        var place = new NavPos(ground!, point, isWorldPoint: true, heightWeight: 1);
        return place.isValid && Vector3.DistanceSquared(place.worldPosition, point) < reach ? place : NavPos.empty;
    }

    /// <summary>Ends the flight of a soldier whom the fall has killed.</summary>
    void Land(Contact? contact)
    {
        var (point, normal) = contact is { } hit ? (hit.Point, hit.Normal) : (agent.GetCentre(), Vector3.UnitY);
        PrefabManager.Instance.bloodSplat?.PlayAt(point, normal);
        Perish();
        var feet = ragdoll!.Transform.Position - Vector3.UnitY * agent.CentreHeight;
        var place = Near(agent.faction.island?.navigationMesh, feet, lyingReach);
        if (!place.isValid) place = Near(origin, feet, lyingReach);
        Release();
        if (death is { } end) end.DieAt(place);
        else agent.Despawn();
    }

    public void Release()
    {
        if (ragdoll.Alive() is { } ball)
        {
            ball.owner = null;
            ball.body.Kinematic = true;
            ball.ReturnToPool();
        }
        ragdoll = null;
    }

    protected override void OnDestroy() => Release();
}
