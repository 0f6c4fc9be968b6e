namespace Varnhold.Skerrywar.Chapter;

/// <summary>What a generated campaign makes of a place on its map.</summary>
public enum NodeState { Forbidden = 0, Idle = 1, Chosen = 2 }

/// <summary>What a level means for the ways past it.</summary>
public enum NodeRole
{
    Normal = 0,

    /// <summary>It keeps other ways apart from a dead end.</summary>
    Buffer = 1,

    /// <summary>Many ways lead through it.</summary>
    Chokepoint = 2,

    /// <summary>A dead end.</summary>
    Offshoot = 3,

    Detour = 4,
}

/// <summary>What makes a level worth a visit.</summary>
public enum LevelContent
{
    None = 0,
    Item = 1,
    Hero = 2,

    /// <summary>Many coins on low land.</summary>
    Eldorado = 3,

    Checkpoint = 4,
}

/// <summary>A place on the map of a campaign that is being generated. In the end each place that is left becomes a level.</summary>
public sealed class GraphNode
{
    /// <summary>Steps to a place that can't be reached.</summary>
    public const byte unreached = byte.MaxValue;

    /// <summary>Size of the island, in cells.</summary>
    public byte width, height;

    public Vector2 pos;

    /// <summary>By how much its neighbours push the place away while the map is laid out.</summary>
    public Vector2 push;

    public byte stepsFromStart, stepsFromEnd;

    /// <summary>How far the raiders have to advance to take the level.</summary>
    public byte frontierDepth;

    /// <summary>How many neighbours are worth a visit, and how many were chosen to be levels.</summary>
    public int contentNeighbours, chosenNeighbours;

    /// <summary>The ways from here stand in the graph's list from the first number up to the second.</summary>
    public int linkStart, linkEnd;

    /// <summary>How hard the level is to win, and the share of levels around it that are easier.</summary>
    public float difficulty, relativeDifficulty;

    public int enemyTypeCount;
    public NodeState state = NodeState.Idle;
    public NodeRole role;
    public LevelContent content;

    /// <summary>How hard it is to get past the level, from 0 to 4.</summary>
    public int chokepointness;

    public float innerRadius => LevelState.InnerRadius(width);

    public float outerRadius => LevelState.OuterRadius(width);

    public float area => outerRadius * outerRadius * 3.14f;

    public int totalSteps => stepsFromStart + stepsFromEnd;

    public int edgeCount => linkEnd - linkStart;

    public int unchosenNeighbourCount => edgeCount - chosenNeighbours;

    public LevelState ToLevelState() => new()
    {
        width = width, height = height, frontierDepth = frontierDepth, stepsFromStart = stepsFromStart, stepsFromEnd = stepsFromEnd,
        pos = pos, seed1 = Chance.Main.Int(int.MinValue, int.MaxValue),
    };

    /// <summary>The colour that shows a developer one of the place's values.</summary>
    public Colour GizmoColor(GraphNodeProperty property)
    {
        if (state != NodeState.Chosen) return Colour.White.WithAlpha(state == NodeState.Idle ? 0.7f : 0.1f);
        if (property == GraphNodeProperty.Difficulty) return new(1, relativeDifficulty, 0, 1);
        var hue = property switch
        {
            GraphNodeProperty.Type => (int)role / 7f + 1 / 3f,
            GraphNodeProperty.StepsFromStart => stepsFromStart * 0.125f,
            GraphNodeProperty.StepsFromEnd => stepsFromEnd * 0.125f,
            GraphNodeProperty.TotalSteps => totalSteps / 6f,
            GraphNodeProperty.Chokepointness => chokepointness * 0.25f,
            GraphNodeProperty.Reward => (int)content / 6f,
            _ => frontierDepth / 6f,
        };
        return Colour.FromHsv(hue % 1, 0.5f, 1);
    }

    /// <summary>Puts levels into the order in which they are met.</summary>
    public static int CompareByProgress(GraphNode a, GraphNode b) =>
        (a.stepsFromStart, -a.stepsFromEnd, a.pos.X).CompareTo((b.stepsFromStart, -b.stepsFromEnd, b.pos.X));
}
