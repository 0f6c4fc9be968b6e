namespace Varnhold.Skerrywar;

/// <summary>An arrow of any size: it sticks in the ground, or vanishes in the sea.</summary>
public abstract class PointedMissile : Shootable, IContactHandler
{
    protected const string hitSounds = "Sfx/Juice/Arrow";

    static readonly AudioEventReference stickSound = "Sfx/Juice/ImpactArrowGroundStick", waterSound = "Sfx/Juice/ImpactArrowWater";

    /// <summary>Seen where it breaks, and where it falls into the sea.</summary>
    public ReusableParticle? arrowSmash, arrowSplash;

    /// <summary>Its picture.</summary>
    public SpriteRenderer? spriteRenderer;

    /// <summary>What is seen of it while it sticks: all but its head. One of them stays behind.</summary>
    public Sprite[] stampedSprites = [];

    /// <summary>While it tumbled.</summary>
    protected int collisionCount;

    /// <summary>After more contacts it is gone.</summary>
    protected abstract int mostContacts { get; }

    protected override void OnInstantiated()
    {
        base.OnInstantiated();
        flyingState.AddUpdate(CheckWater);
        projectilingState.AddUpdate(() => { if (Object.Active) FlyStep(); });    // the sea may just have taken it
    }

    /// <summary>One step of physics on its way.</summary>
    protected abstract void FlyStep();

    protected virtual void CheckWater()
    {
        if (IsUnderWater) Splash(Transform.Position);
    }

    protected void Splash(Vector3 point)
    {
        IslandGameplayManager.PlayCombatEvent(waterSound, this);
        arrowSplash?.PlayAt(point with { Y = WorldConstants.waterLevel }, Vector3.UnitY);
        ReturnToPool();
    }

    /// <summary>Ends here. On ground that holds it, it can be seen for a while.</summary>
    protected void Stick(in RayHit hit, float shake)
    {
        Transform.LocalScale = Vector3.One;
        if (hit.Collider.GetAbove<SpriteStamperRoot>() is { } ground)
        {
            IslandGameplayManager.PlayCombatEvent(stickSound, this);
            var chance = Chance.Main;
            var way = flight.velocity.Normalised() * (0.7f * chance.Float())
                - hit.Normal * (0.3f * chance.Float()) + chance.InUnitSphere() * 0.2f;
            LeaveIn(ground, hit.Point, way);
        }
        ReturnToPool();
        CameraShaker.AddShake(shake);
    }

    /// <summary>Its picture stays behind, in the ground or in a shield.</summary>
    /// <param name="way">In which it points.</param>
    public void LeaveIn(SpriteStamperRoot root, Vector3 point, Vector3 way)
    {
        Transform.SetPose(point, Maths.LookRotation(way));
        if (spriteRenderer is null || stampedSprites.Length == 0 || !SpriteStamperPool.IsReady) return;
        root.Add(new StampRecord(spriteRenderer) { sprite = stampedSprites[Chance.Main.Int(stampedSprites.Length)] });
    }

    public void OnContact(Contact contact)
    {
        if (tumblingState.isActive && ++collisionCount > mostContacts) ReturnToPool();
    }

    /// <summary>It has come to rest.</summary>
    public void OnContactStay(Contact contact)
    {
        if (tumblingState.isActive) ReturnToPool();
    }
}
