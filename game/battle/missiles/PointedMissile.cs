namespace Varnhold.Skerrywar;

/// <summary>An arrow of any size: it sticks in the ground, or vanishes in the sea.</summary>
public abstract class PointedMissile : Shootable, IContactHandler
{
    protected const string hitSounds = "Sfx/Juice/Arrow";

    static readonly AudioEventReference stickSound = "Sfx/Juice/ImpactArrowGroundStick", waterSound = "Sfx/Juice/ImpactArrowWater";

    /// <summary>Effects where the missile breaks, and where it falls into the sea.</summary>
    public ReusableParticle? arrowSmash, arrowSplash;

    /// <summary>The missile's picture.</summary>
    public SpriteRenderer? spriteRenderer;

    /// <summary>Pictures of a missile that sticks, without its head. One of them stays behind.</summary>
    public Sprite[] stampedSprites = [];

    /// <summary>How often the missile has touched something while it tumbled.</summary>
    protected int collisionCount;

    /// <summary>How many touches the missile takes before it vanishes.</summary>
    protected abstract int mostContacts { get; }

    protected override void OnInstantiated()
    {
        base.OnInstantiated();
        flyingState.AddUpdate(CheckWater);
        projectilingState.AddUpdate(() => { if (Object.Active) FlyStep(); });    // the sea may just have taken the missile
    }

    /// <summary>Moves the flying missile by one step of physics.</summary>
    protected abstract void FlyStep();

    protected virtual void CheckWater()
    {
        if (IsUnderWater) Splash(Transform.Position);
    }

    protected void Splash(Vector3 point)
    {
        FightSounds.PlayCombatEvent(waterSound, this);
        arrowSplash?.PlayAt(point with { Y = WorldConstants.waterLevel }, Vector3.UnitY);
        ReturnToPool();
    }

    /// <summary>Ends the flight. On ground that holds the missile, it can be seen for a while.</summary>
    protected void Stick(in RayHit hit, float shake)
    {
        Transform.LocalScale = Vector3.One;
        if (hit.Collider.GetAbove<SpriteStamperRoot>() is { } ground)
        {
            FightSounds.PlayCombatEvent(stickSound, this);
            var chance = Chance.Main;
            var way = flight.velocity.Normalised() * (0.7f * chance.Float())
                - hit.Normal * (0.3f * chance.Float()) + chance.InUnitSphere() * 0.2f;
            LeaveIn(ground, hit.Point, way, isAfloat: ground.loose);
        }
        ReturnToPool();
        CameraShaker.AddShake(shake);
    }

    /// <summary>Leaves the missile's picture behind, in the ground or in a shield.</summary>
    /// <param name="way">The direction that the missile points in.</param>
    /// <param name="isAfloat">Whether it sticks in a ship, which may sail away into the fog.</param>
    public void LeaveIn(SpriteStamperRoot root, Vector3 point, Vector3 way, bool isAfloat)
    {
        Transform.SetPose(point, Maths.LookRotation(way));
        if (spriteRenderer is null || stampedSprites.Length == 0 || !SpriteStamperPool.IsReady) return;
        var left = new StampRecord(spriteRenderer) { sprite = stampedSprites[Chance.Main.Int(stampedSprites.Length)] };
        if (isAfloat) left.color = left.color.WithAlpha(0);
        root.Add(left);
    }

    public void OnContact(Contact contact)
    {
        if (tumblingState.isActive && ++collisionCount > mostContacts) ReturnToPool();
    }

    /// <summary>Called while the missile lies on something.</summary>
    public void OnContactStay(Contact contact)
    {
        if (tumblingState.isActive) ReturnToPool();
    }
}
