namespace Varnhold.Skerrywar;

public sealed partial class TrajectoryUtility
{
    /// <summary>The best known shot for one target.</summary>
    public sealed class Trajectory : IShared
    {
        /// <summary>A flight that takes more steps of physics than this has missed.</summary>
        const int longestFlight = 100;

        /// <summary>How far the mid point lies from the flight, towards the corner that start and end would make.</summary>
        const float cornerShare = 0.3f;

        /// <summary>The target, seen from where the missile is shot. Its z is 0.</summary>
        public readonly Vector3 end;

        public Attributes attributes;
        readonly Chance? chance;

        /// <summary>A shot that was worked out before.</summary>
        public Trajectory(Vector3 end, Attributes attributes) => (this.end, this.attributes) = (end, attributes);

        /// <summary>A first guess: a shot straight at the target.</summary>
        public Trajectory(Vector3 end, ProjectileSettings settings, TrajectoryUtility utility, Chance chance)
        {
            this.end = end;
            this.chance = chance;
            attributes = new(end.XY().Normalised() * ((settings.maxSpeed + settings.minSpeed) / 2));
            Evaluate(ref attributes, settings, utility);
        }

        public bool valid => attributes.valid;

        public Vector2 startVelocity => attributes.startVelocity;

        public Vector2 impactVelocity => attributes.impactVelocity;

        public float impactTime => attributes.impactTime;

        public ProjectileState MakeFlight(ProjectileSettings settings) => new(startVelocity.WithZ(), settings);

        public bool IsWithinReach(Vector3 point) => point.GroundLength() < end.GroundLength();

        /// <summary>Follows a shot from its start velocity and writes down its values.</summary>
        /// <returns>The cost of the shot: the lower, the better.</returns>
        public float Evaluate(ref Attributes shot, ProjectileSettings settings, TrajectoryUtility utility)
        {
            var flight = new ProjectileState(shot.startVelocity.WithZ(), settings);
            var start = shot.startVelocity;
            var (nearest, top, everValid) = (float.MaxValue, 0f, false);
            for (var i = 0; i < longestFlight; i++)
            {
                var before = flight.position;
                flight.Step();
                var (position, velocity, time) = (flight.position, flight.velocity, Time.PhysicsStep * i);
                if (position.Y > top) (shot.highPoint, top) = (position.XY(), position.Y);
                var missSquared = Vector3.DistanceSquared(VectorUtility.ClosestPointOnSegment(before, position, end), end);
                var valid = utility.validFunction.Test(
                    missSquared, velocity.Length(), top, time, end.X, end.Y, velocity.X, velocity.Y, start.X, start.Y);
                if (missSquared < nearest && (valid || !everValid))
                    (shot.impactVelocity, shot.impactTime, nearest) = (velocity.XY(), time, missSquared);
                if (velocity.Y < 0 && position.Y < end.Y) break;
                everValid |= valid;
            }
            var (miss, impact, height, duration) = (MathF.Sqrt(nearest), shot.impactVelocity, shot.highPoint.Y, shot.impactTime);
            shot.valid = utility.validFunction.Test(
                miss, impact.Length(), height, duration, end.X, end.Y, impact.X, impact.Y, start.X, start.Y);
            return utility.costFunction.Evaluate(
                miss, impact.Length(), height, duration, end.X, end.Y, impact.X, impact.Y, start.X, start.Y);
        }

        /// <summary>Turns a velocity forwards, and keeps it within the speeds that the missile can be shot with.</summary>
        public static Vector3 ClampVelocity(Vector3 velocity, ProjectileSettings settings)
        {
            var clamped = velocity.Normalised() * Math.Clamp(velocity.Length(), settings.minSpeed, settings.maxSpeed);
            return clamped with { X = Math.Abs(clamped.X) };
        }

        /// <summary>Tries some other shots by chance and keeps the best one.</summary>
        /// <returns>The cost of the best shot.</returns>
        public float Refine(ProjectileSettings settings, TrajectoryUtility utility)
        {
            attributes.startVelocity = ClampVelocity(startVelocity.WithZ(), settings).XY();
            var best = Evaluate(ref attributes, settings, utility);
            for (var spread = 0.1f; spread <= 1; spread += valid ? 0.5f : 0.2f)
            {
                var widest = 2 * settings.maxSpeed;
                var other = startVelocity + spread * new Vector2(chance!.Float(-widest, widest), chance.Float(-widest, widest));
                var candidate = new Attributes(ClampVelocity(other.WithZ(), settings).XY());
                var cost = Evaluate(ref candidate, settings, utility);
                if (cost < best && (candidate.valid || !valid)) (attributes, best) = (candidate, cost);
            }
            ComputeMidPoint(ref attributes, settings);
            return best;
        }

        public void ComputeMidPoint(ref Attributes shot, ProjectileSettings settings)
        {
            var flight = new ProjectileState(shot.startVelocity.WithZ(), settings);
            for (var time = 0f; time < shot.impactTime / 2; time += Time.PhysicsStep) flight.Step();
            shot.midPoint = flight.position.XY();
            var (start, impact) = (shot.startVelocity, shot.impactVelocity);
            var (startSlope, endSlope) = (start.Y / start.X, impact.Y / impact.X);
            var x = (end.Y - endSlope * end.X) / (startSlope - endSlope);
            // A shot nearly straight up or down has no corner on its way, so its mid point stays where it is.
            if (x > 0 && x < end.X) shot.midPoint = Maths.Lerp(shot.midPoint, new(x, startSlope * x), cornerShare);
        }
    }
}
