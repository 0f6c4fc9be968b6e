namespace Varnhold.Skerrywar;

public sealed partial class TrajectoryUtility
{
    /// <summary>All values of a shot. Points are seen from where the missile is shot.</summary>
    public struct Attributes(Vector2 startVelocity)
    {
        public Vector2 startVelocity = startVelocity, impactVelocity, highPoint;

        /// <summary>A point near the flight: two straight lines by way of it keep close to the flight.</summary>
        public Vector2 midPoint;

        /// <summary>Seconds until the missile hits.</summary>
        public float impactTime;

        /// <summary>Whether the shot can be used: 1 if it can, 0 if it can't, and between them for a mix of two shots.</summary>
        public float validity;

        public bool valid
        {
            readonly get => validity > 0.5f;
            set => validity = value ? 1 : 0;
        }

        public readonly Vector2 Get(TrajectoryAttribute attribute) => attribute switch
        {
            TrajectoryAttribute.StartVelocity => startVelocity,
            TrajectoryAttribute.HighPoint => highPoint,
            TrajectoryAttribute.ImpactVelocity => impactVelocity,
            TrajectoryAttribute.ImpactTime => new(impactTime, 0),
            TrajectoryAttribute.MidPoint => midPoint,
            _ => throw new ArgumentOutOfRangeException(nameof(attribute), attribute, null),
        };

        public static Attributes operator *(Attributes a, float factor) => new(a.startVelocity * factor)
        {
            impactVelocity = a.impactVelocity * factor, highPoint = a.highPoint * factor, midPoint = a.midPoint * factor,
            impactTime = a.impactTime * factor, validity = a.validity * factor,
        };

        public static Attributes operator +(Attributes a, Attributes b) => new(a.startVelocity + b.startVelocity)
        {
            impactVelocity = a.impactVelocity + b.impactVelocity, highPoint = a.highPoint + b.highPoint, midPoint = a.midPoint + b.midPoint,
            impactTime = a.impactTime + b.impactTime, validity = a.validity + b.validity,
        };
    }
}
