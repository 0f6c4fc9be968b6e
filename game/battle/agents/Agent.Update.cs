namespace Varnhold.Skerrywar;

public sealed partial class Agent
{
    /// <summary>Share of a throw's speed that is left after a sixtieth of a second.</summary>
    const float knockbackLeft = 0.9f;

    /// <summary>Share of a thrown agent's speed that is left after it hits a wall.</summary>
    const float bounce = 0.5f;

    /// <summary>Seconds in which an agent gets one unit of health back.</summary>
    const float recovery = 60;

    /// <summary>
    /// Share of a push that waits for the next frame. Without it, a crowd that has too little room would swing to and fro.
    /// </summary>
    const float pushDelayed = 0.25f;

    /// <summary>A defender this near to where he was sent goes straight there: it may be the door of a house.</summary>
    const float lastSteps = 0.3f;

    /// <summary>A raider with an enemy nearer than this may step to and fro: he fights.</summary>
    const float enemyNear = 1;

    static readonly DebugChannelGroup debugChannel = new("AgentUpdater");

    Detour detour;
    Impasse impasse;
    Vector3 delayedPush;

    /// <summary>Moves all agents on by one frame.</summary>
    /// <param name="dt">Length of the frame, in seconds.</param>
    /// <param name="pushStep">For how many seconds the push of others takes effect in this frame.</param>
    public static void UpdateAllAgents(float dt, float pushStep)
    {
        for (var i = 0; i < allAgents.Count; i++) allAgents[i].threat = allAgents[i].secondaryThreat = 0;
        for (var i = 0; i < allAgents.Count; i++)
        {
            var agent = allAgents[i];
            try { agent.ExchangeThreats(); }
            catch (Exception e) { Tell(e, agent); }
        }
        for (var i = 0; i < allAgents.Count; i++)
        {
            var agent = allAgents[i];
            if (agent.IsDestroyed) continue;
            try { agent.UpdateAgent(dt, pushStep); }
            catch (Exception e)
            {
                // An agent that fails once would fail again in every frame, so it is taken out. A hero is too dear for that.
                Tell(e, agent);
                if ((agent.squad as EnglishSquad)?.HeroAgent != agent) agent.Despawn();
            }
        }
    }

    static void Tell(Exception e, Agent agent)
    {
        Log.Exception(e, agent);
        OnScreenDebug.ShowException(debugChannel, debugChannel.AutoChannel, 20, DebugVerbosity.Quiet, e, agent.Name);
    }

    void ExchangeThreats()
    {
        if (!aliveAndGrounded.isActive || !flowData.valid) return;
        flowData.entity!.Threaten(this);
        if (FlowTarget is { aliveAndGrounded.isActive: true } target && target.FlowTarget != this) brain.Threaten(target);
    }

    void UpdateAgent(float dt, float pushStep)
    {
        animationStarted = false;
        heading = Vector3.Zero;
        friendlyYield = enemyYield = 1;
        if (grounded.isActive) RepairNavPos();
        faction.enemy.FlowField?.Sample(navPos, ref flowDistance, ref flowDirection, ref flowData);
        if (navPos.isValid) brain.currentOrder.SampleOrder(navPos, out orderDirection, out orderDistance);
        else (orderDirection, orderDistance) = (Vector3.Zero, 100);

        stateRoot.UpdateStates();

        if (grounded.isActive) UpdateOnGround(dt, pushStep);
        else worldPosition = Transform.Position;
        look = default;
        health = Maths.MoveTowards(health, maxHealth, dt / recovery);
        worry.UpdateThreat();
    }

    void UpdateOnGround(float dt, float pushStep)
    {
        RepairNavPos();
        var target = navPos.position;
        if (!float.IsFinite(heading.LengthSquared())) heading = Vector3.Zero;
        if (IsViking && navPos.hasIsland && flowDistance > enemyNear) impasse.Lead(navPos, ref heading, dt);
        if (IsViking || orderDistance > lastSteps) detour.Lead(navPos, ref heading);
        if (!heading.Equals(Vector3.Zero) && body.hopState.isActive)
        {
            speed *= PaceAlong(heading.Flatten().Normalised());
            target += heading.ClampMagnitude(speed * dt);
        }
        if (push.IsNaN()) push = Vector3.Zero;
        target += (push * (1 - pushDelayed) + delayedPush) * pushStep;
        delayedPush = push * pushDelayed;
        navPos.StepTo(target, out _);
        if (!knockback.Equals(Vector3.Zero)) FollowKnockback(dt);

        // A thrown agent may have fallen over an edge.
        if (grounded.isActive) worldPosition = navPos.worldPosition;
        push = Vector3.Zero;
        speed = baseSpeed;
        UpdateLook();
    }

    /// <summary>The agent's pace in a direction: downhill is faster than uphill, and forwards than backwards.</summary>
    /// <param name="way">The direction, level on the ground's own scale.</param>
    float PaceAlong(Vector3 way)
    {
        const float steep = 0.2f, downhill = 1.4f, uphill = 0.6f, backwards = 0.7f, forwards = 1.1f;
        var descent = Vector3.Dot(way, navPos.downhill);
        var slope = descent > 0 ? VectorUtility.Remap(descent, 0, steep, 1, downhill) : VectorUtility.Remap(descent, -steep, 0, uphill, 1);
        var ahead = navPos.transform!.InverseTransformDirection(Transform.Forward);
        return slope * VectorUtility.Remap(Vector3.Dot(way, ahead), -1, 1, backwards, forwards);
    }

    void FollowKnockback(float dt)
    {
        if (knockback.IsNaN()) knockback = Vector3.Zero;
        var space = navPos.transform!;
        var ground = space.TransformDirection(navPos.triangle!.Normal);
        knockback -= ground * Math.Min(0, Vector3.Dot(ground, knockback));

        var thrown = space.InverseTransformDirection(knockback);
        // An agent's throw slows down within the frame. Its mean speed counts, so that a blow throws as far at any frame rate.
        var left = MathF.Pow(knockbackLeft, 60 * dt);
        navPos.StepTo(navPos.position + thrown * ((1 - left) / (-60 * MathF.Log(knockbackLeft))), out var edge);
        if (edge is not null)
        {
            var impact = -Vector3.Dot(thrown, edge.inwardNormal);
            if (!edge.isCliff && navPos.hasIsland) thrown = Vector3.Reflect(thrown, edge.inwardNormal) * bounce;
            else if (ragdoller?.TryFall(impact) == true) return;
            else thrown += edge.inwardNormal * impact;
            knockback = space.TransformDirection(thrown);
        }
        knockback *= left;
    }

    void RepairNavPos()
    {
        if (navPos.isValid) return;
        Log.Error($"Agent navPos invalid for unknown reason, finding new navPos. {Object.Path}");
        navPos = new(faction.island!.navigationMesh, Transform.Position, isWorldPoint: true, heightWeight: 1);
    }

    void UpdateLook()
    {
        var way = look.dir.Flatten();
        if (way.Equals(Vector3.Zero) || float.IsNaN(way.X)) return;
        var target = Maths.LookRotation(way);
        if (Maths.Angle(target, Transform.Rotation) >= look.threshold)
            Transform.Rotation = Maths.RotateTowards(Transform.Rotation, target, look.speed * Time.Delta);
    }
}
