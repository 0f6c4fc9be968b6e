namespace Varnhold.Skerrywar.TriFlow;

/// <summary>What a flow field knows about a vertex of the ground: the result of the last pass, and that of the one under way.</summary>
public struct TriFlowNode
{
    /// <summary>The way towards smaller distances, with a length of at most 1.</summary>
    public Vector3 dir;

    /// <summary>The distance to the nearest source.</summary>
    public float distance;

    public float nextDistance;

    /// <summary>How strongly the faction holds the ground here. It fades when its people have gone.</summary>
    public float amount;

    /// <summary>What the nearest source says about itself.</summary>
    public Data data;

    public Data nextData;

    /// <summary>Whether a source stands in a triangle of this vertex.</summary>
    public bool seeded;

    /// <summary>The way to the next point on the way to the source.</summary>
    public Vector3 toParent;

    public void Reset(float initialDistance)
    {
        this = default;
        distance = nextDistance = initialDistance;
        data = nextData = Data.empty;
    }

    /// <param name="decay">The share of the amount that is left.</param>
    public void BeginPass(float initialDistance, float decay)
    {
        seeded = false;
        toParent = dir = Vector3.Zero;
        nextDistance = initialDistance;
        nextData = Data.empty;
        amount *= decay;
    }

    public void Commit()
    {
        distance = nextDistance;
        data = nextData;
    }

    /// <summary>Ways to sources of two kinds are not mixed, as these may ask for opposite things.</summary>
    public readonly bool SameKind(in TriFlowNode other) => data.dangerous == other.data.dangerous && data.hittable == other.data.hittable;
}
