namespace Varnhold.Skerrywar;

public sealed partial class TrajectoryUtility
{
    /// <summary>All there is to know about a shot. Points are seen from where it is shot.</summary>
    public struct Attributes(Vector2 startVelocity)
    {
        public Vector2 startVelocity = startVelocity, impactVelocity, highPoint;

        /// <summary>Two straight lines by way of this point keep close to the flight.</summary>
        public Vector2 midPoint;

        /// <summary>In seconds.</summary>
        public float impactTime;

        /// <summary>1 for a shot that can be used, 0 for one that can't, and between them for what lies between two.</summary>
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
