namespace Varnhold.Skerrywar;

/// <summary>What becomes of a soldier who dies: he falls, and leaves a corpse, blood and a stain where he lies.</summary>
public sealed class Death : AgentComponent
{
    /// <summary>A soldier no further than this above the ground lies on it.</summary>
    const float nearGround = 0.2f;

    static readonly int deathAnim = Animator.Id("Death");

    /// <summary>The blood stains, shared by all soldiers and gone with the island on which they were made.</summary>
    static readonly WeakRef<SpriteStamp> bloodDecalStamp = new();

    public AudioEventReference dieSound = "Sfx/English/Militia/Die", impactSound = "Sfx/Juice/Impact";

    Agent agent => GetAgent()!;

    protected override void Setup()
    {
        agent.dead.onEnter += OnDeadEnter;
        agent.dead.AddUpdate(FollowAgent);
        if (!bloodDecalStamp.IsAlive && PrefabManager.Instance.bloodDecal is { } decal)
            bloodDecalStamp.Target = decal.Clone(agent.faction.island?.runContainer?.Object);
        if (agent.spriteAnimator is { } looks) CorpsesAt(agent.navPos)?.EnsureCorpseObject(looks);
    }

    /// <summary>Lets the soldier fall. One who is thrown through the air dies where he comes down.</summary>
    void OnDeadEnter()
    {
        if (!agent.grounded.isActive) return;
        AudioEventWrapper.PostEvent(dieSound, agent);    // at once, for no death goes unheard among all the blows
        AudioEventWrapper.PostEvent(impactSound, agent);
        agent.PlayAnimation(deathAnim);
        agent.SetMoveAnimate(false);
        agent.body.slideState.Activate();
    }

    void FollowAgent() => Transform.Position = agent.worldPosition;

    /// <summary>Makes an end of the soldier and leaves his corpse. Called by the clip, and by all that kill him on the spot.</summary>
    public void Die() => DieAt(agent.navPos);

    /// <param name="place">Where the corpse lies. Empty for somebody who fell: then it is the ground below him, if there is any.</param>
    public void DieAt(NavPos place)
    {
        var own = Transform.Position;
        var island = agent.faction.island;
        if (!place.isValid) place = GroundBelow(own, island?.navigationMesh);
        if (place.isValid)
        {
            place.worldPosition = own;
            LeaveCorpse(place);
            var point = place.worldPosition;
            PrefabManager.Instance.bloodStain?.PlayAt(point, place.transform!.TransformDirection(place.normal));
            bloodDecalStamp.Target?.Stamp(place, agent.SizeFactor);
            AudioEventWrapper.PostEvent(agent.faction.bloodSound, agent);    // at once, for he is gone in the next frame
            if (place.island is { } ground) ground.painter.Alive()?.PaintBlood(point);
            else place.mesh!.Get<MeshPainter>()?.Paint(point);
        }
        else island?.painter.Alive()?.PaintBlood(own);
        agent.Despawn();
    }

    static NavPos GroundBelow(Vector3 point, NavigationMesh? ground)
    {
        if (ground is null) return NavPos.empty;
        var nearest = new NavPos(ground, point, isWorldPoint: true, heightWeight: 1);
        return nearest.isValid && Vector3.DistanceSquared(nearest.worldPosition, point) < nearGround * nearGround ? nearest : NavPos.empty;
    }

    static CorpseManager? CorpsesAt(NavPos place) =>
        PrefabManager.Instance.corpseMeshes.Length > 0 ? place.mesh?.Get<CorpseManager>() : null;

    /// <summary>Leaves a corpse, flat on the ground and turned by chance.</summary>
    void LeaveCorpse(NavPos place)
    {
        if (CorpsesAt(place) is not { } corpses || agent.spriteAnimator is not { } looks) return;
        var up = place.transform!.TransformDirection(place.normal);
        var rotation = Maths.LookRotation(up, -Transform.Forward + Chance.Main.InUnitSphere()) * Maths.Euler(90, 0, 0);
        var placement = Matrix4x4.CreateScale(Transform.LocalScale) * Matrix4x4.CreateFromQuaternion(rotation)
            * Matrix4x4.CreateTranslation(place.worldPosition);
        corpses.AddCorpse(placement, looks, place);
    }
}
