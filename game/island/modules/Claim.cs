using System.Globalization;
using System.Text;

namespace Varnhold;

/// <summary>What one cell of a module, standing in one way, asks of the grid: its place, and what it shows on each side.</summary>
/// <remarks>Two cells may touch when they show the same key on the side between them.</remarks>
public sealed class Claim
{
    public enum FaceMode
    {
        /// <summary>The side is air, without a line on it.</summary>
        Outside = 0,

        /// <summary>The side is solid, without a line on it.</summary>
        Inside = 1,

        /// <summary>Another cell of the same module lies behind the side.</summary>
        Internal = 2,

        /// <summary>The side is none of these.</summary>
        Standard = 3,
    }

    /// <summary>The cell, seen from the module's origin.</summary>
    public readonly Int3 pos;

    /// <summary>
    /// For each side the number of what it shows. The placement manager gives the numbers; the first three are those of the modes.
    /// </summary>
    public readonly int[] keys = new int[6];

    /// <summary>For each side the text from which its key was made.</summary>
    public readonly string[] keyStrings = new string[6];

    public readonly FaceMode[] mode = new FaceMode[6];
    public readonly bool[] navigable = new bool[6];
    public readonly bool anyNavigable;
    public readonly bool[] cornersInside = new bool[8];

    /// <summary>For each side the lines on it, seen from the middle of that side.</summary>
    public readonly List<Edge>[] edges = [[], [], [], [], [], []];

    /// <summary>The direction away from the solid corners; zero where they balance.</summary>
    public readonly Vector3 normal;

    /// <summary>The sum of the directions in which one can walk on.</summary>
    public Vector3 navigationNormal;

    /// <summary>The claim's place among all claims of the library.</summary>
    public int number;

    public Claim(Module.Cell cell, TransformSettings settings)
    {
        var matrix = settings.matrix;
        pos = matrix.TransformPoint(cell.pos).RoundToInt();
        TurnCorners(cell, matrix);
        TurnSides(cell, matrix);
        anyNavigable = navigable.Contains(true);
        TurnEdges(cell, matrix, settings.mirrored);
        for (var side = 0; side < 6; side++)
        {
            if (mode[side] == FaceMode.Standard && edges[side].Count == 0) mode[side] = PlainMode(side);
            keyStrings[side] = mode[side] == FaceMode.Standard ? Describe(side) : mode[side].ToString();
        }
        for (var i = 0; i < 8; i++) normal += WorldConstants.cubeCorners[i] * (cornersInside[i] ? -1 : 1);
        normal = normal.Normalised();
    }

    void TurnCorners(Module.Cell cell, Matrix4x4 matrix)
    {
        foreach (var corner in cell.corners) cornersInside[CornerAt(matrix.TransformVector(corner.pos))] = corner.inside;
    }

    void TurnSides(Module.Cell cell, Matrix4x4 matrix)
    {
        for (var from = 0; from < 6; from++)
        {
            var side = SideTowards(matrix.TransformVector(WorldConstants.directions[from]));
            mode[side] = cell.internalSide[from] ? FaceMode.Internal : FaceMode.Standard;
            navigable[side] = cell.navigable[from];
        }
    }

    void TurnEdges(Module.Cell cell, Matrix4x4 matrix, bool mirrored)
    {
        foreach (var edge in cell.edges)
        {
            var side = SideTowards(matrix.TransformVector(edge.side));
            if (mode[side] != FaceMode.Standard) continue;   // nobody sees it
            Vector3 towards = WorldConstants.directions[side];
            // Mirrored lines are run through the other way, so that the solid stays on the same hand.
            var a = matrix.TransformVector(edge.GetVertex(mirrored ? 1 : 0)) - towards / 2;
            var b = matrix.TransformVector(edge.GetVertex(mirrored ? 0 : 1)) - towards / 2;
            var turned = edge with { v0 = a, v1 = b, normal = matrix.TransformVector(edge.normal), side = towards };
            edges[side].Add(turned with { name = Describe(turned) });
        }
    }

    static int SideTowards(Vector3 direction) => WorldConstants.directions.IndexOf(direction.RoundToInt());

    static int CornerAt(Vector3 corner) => (corner.X > 0 ? 1 : 0) | (corner.Y > 0 ? 2 : 0) | (corner.Z > 0 ? 4 : 0);

    /// <summary>The four corners of a side, in their order.</summary>
    static IEnumerable<int> CornersOf(int side) =>
        Enumerable.Range(0, 8).Where(i => Vector3.Dot(WorldConstants.cubeCorners[i], WorldConstants.directions[side]) > 0);

    FaceMode PlainMode(int side) => CornersOf(side).Count(i => cornersInside[i]) switch
    {
        4 => FaceMode.Inside,
        0 => FaceMode.Outside,
        _ => FaceMode.Standard,
    };

    // Texts that are equal when two sides fit together

    string Describe(int side)
    {
        var text = new StringBuilder().Append(edges[side].Count);
        foreach (var name in edges[side].Select(edge => edge.name).Order(StringComparer.Ordinal)) text.Append(name);
        foreach (var i in CornersOf(side))
            text.Append(Whole((WorldConstants.cubeCorners[i] - (Vector3)WorldConstants.directions[side] / 2) * 2)).Append(cornersInside[i]);
        return text.ToString();
    }

    static string Describe(Edge edge)
    {
        string a = PositionText(edge.v0), b = PositionText(edge.v1);
        if (string.CompareOrdinal(a, b) < 0) (a, b) = (b, a);
        return "{" + a + b + NormalText(edge.normal, edge.normalPrecision) + edge.extraString + "}";
    }

    /// <summary>A position as a text, to the hundredth of a cell.</summary>
    public static string PositionText(Vector3 position) => Whole(position * 100);

    public static string NormalText(Vector3 normal, float precision) => Whole(normal * precision);

    /// <summary>A vector as a text of whole numbers, so that there is no minus zero.</summary>
    static string Whole(Vector3 v) => v.RoundToInt().ToString();

    /// <summary>All that the claim asks for, in one text.</summary>
    public string Signature() => string.Create(CultureInfo.InvariantCulture, $"{string.Join('_', keyStrings)}_{pos}");

    public override string ToString() => $"{pos} {string.Join(' ', keys)}";
}
