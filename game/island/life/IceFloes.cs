namespace Varnhold.Skerrywar;

/// <summary>In winter, ice floes drift in small groups around an island.</summary>
public sealed class IceFloes : IslandComponent, IIslandFirstEnter
{
    const int groups = 9;

    /// <summary>How far the floes keep from the shore, and how far out they are seen before the fog takes them.</summary>
    const float fromShore = 0.5f, farthest = 2.2f;

    const float thick = 0.028f, drift = 0.09f;

    static readonly Colour snow = Colour.Hex("eef1f5"), ice = Colour.Hex("8fb0c6");

    public MeshRenderer floes = null!;

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        Object.Active = Shader.Globals.GetFloat("_SnowAmount") > 0.5f;
        if (!Object.Active) yield break;
        var mesh = new Mesh { Name = "Ice floes" };
        var half = island.size.ToGround2D() / 2;
        for (var i = 0; i < groups; i++)
        {
            var middle = Chance.Main.OnUnitCircle() * (half + new Vector2(farthest)) * Chance.Main.Float(0.75f, 1);
            for (var j = Chance.Main.Int(1, 5); j > 0; j--)
            {
                var place = middle + Chance.Main.InUnitDisc() * 0.7f;
                if (IsOpenWater(place, island.voxelSpace, fromShore)) AddFloe(mesh, place, Chance.Main.Float(0.05f, 0.17f));
            }
            yield return new("Ice floes");
        }
        floes.Mesh = mesh;
    }

    /// <param name="fromShore">How far around the place there has to be nothing but water.</param>
    internal static bool IsOpenWater(Vector2 place, VoxelSpace space, float fromShore)
    {
        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            if (space.GetFillLinear((place + new Vector2(cos, sin) * fromShore).FromGround2D()) > 0.4f) return false;
        }
        return true;
    }

    /// <summary>A flat piece with five to seven corners, white above and blue at its side.</summary>
    static void AddFloe(Mesh mesh, Vector2 middle, float radius)
    {
        var corners = Chance.Main.Int(5, 8);
        var top = WorldConstants.waterLevel + thick;
        var centre = mesh.Add(new(At(middle, top), Vector3.UnitY, default, snow));
        var (first, turn, length) = (mesh.VertexCount, Chance.Main.Float() * MathF.Tau, Chance.Main.Float(1, 1.6f));
        for (var i = 0; i <= corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i % corners * MathF.Tau / corners);
            var rim = new Vector2(cos * length, sin) * radius * (0.85f + 0.15f * MathF.Sin(i % corners * 2.4f + turn));
            var (sinTurn, cosTurn) = MathF.SinCos(turn);
            rim = new(rim.X * cosTurn - rim.Y * sinTurn, rim.X * sinTurn + rim.Y * cosTurn);
            var outwards = At(rim.Normalised(), 0);
            mesh.Add(new(At(middle + rim, top), Vector3.UnitY, default, snow));
            mesh.Add(new(At(middle + rim, top), outwards, default, ice));
            mesh.Add(new(At(middle + rim * 1.04f, top - 2 * thick), outwards, default, ice));
            if (i == 0) continue;
            var last = first + i * 3;
            mesh.AddTriangle(centre, last, last - 3);
            mesh.AddTriangle(last + 1, last + 2, last - 2);
            mesh.AddTriangle(last - 2, last + 2, last - 1);
        }

        static Vector3 At(Vector2 p, float y) => new(p.X, y, p.Y);
    }

    protected override void OnUpdate()
    {
        var time = (float)Time.Now;
        Transform.LocalPosition = new(drift * MathF.Sin(time * 0.11f),
            0.006f * MathF.Sin(time * 0.9f), drift * MathF.Sin(time * 0.083f + 1));
    }
}
