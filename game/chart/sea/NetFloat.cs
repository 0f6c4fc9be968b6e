namespace Varnhold.Skerrywar.UI;

/// <summary>A ball of glass in a knotted net, which has come loose from somebody's fishing gear and rolls in the swell.</summary>
public sealed class NetFloat : Component
{
    const float radius = 58;

    /// <summary>Meshes of the net on each side of a cube that is blown up into the ball.</summary>
    const int meshesAcross = 3;

    static readonly Material cord = new Material(Shader.Named("plain"), "Cord").Switch("_BLENDED");

    /// <param name="order">The order in which its sea is drawn.</param>
    public static SceneObject Build(Vector2 place, int order)
    {
        var net = new SceneObject("Net", new RectTransform { LocalScale = new(radius) })
        {
            new NetFloat(), new MeshRenderer(Ball()), new GraphMesh(), new SquareSystem { tile = Knot(order) },
        };
        return new("Float", new RectTransform { LocalPosition = place.WithZ() }) { new Swell(), ChartSigns.Picture("glass-float"), net };
    }

    /// <summary>The cube, each of its squares with corners of its own.</summary>
    static Mesh Ball()
    {
        var ball = new Mesh { Name = "Ball" };
        foreach (var side in (Vector3[])[Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitX, -Vector3.UnitY, -Vector3.UnitZ])
        {
            Vector3 right = new(side.Y, side.Z, side.X), up = Vector3.Cross(side, right);
            for (var x = 0; x < meshesAcross; x++)
                for (var y = 0; y < meshesAcross; y++) ball.AddQuad(Corner(x, y), Corner(x, y + 1), Corner(x + 1, y + 1), Corner(x + 1, y));

            Vertex Corner(int x, int y)
            {
                var place = side + right * Along(x) + up * Along(y);
                return new(place, place.Normalised(), default);
            }
        }
        return ball;

        // So that all meshes are of about the same size on the ball.
        static float Along(int i) => MathF.Tan((2 * i - meshesAcross) * MathF.PI / (4 * meshesAcross));
    }

    /// <summary>One mesh of the net: half of the cord along each of its sides, with a line of ink along it.</summary>
    static SceneObject Knot(int order)
    {
        const float cordWidth = 0.075f, inkWidth = 0.045f, above = 0.01f;
        var mesh = new Mesh { Name = "Knot" };
        Frame(0, cordWidth, Colour.Hex("d9c49a"));
        Frame(cordWidth, cordWidth + inkWidth, Colour.Hex("5d6e76"));
        return new("Knot") { new MeshRenderer(mesh, cord) { SortingOrder = order } };

        void Frame(float from, float to, Colour colour)
        {
            var (outer, inner) = (0.5f - from, 0.5f - to);
            for (var i = 0; i < 4; i++)
            {
                var turn = Matrix4x4.CreateRotationY(i * MathF.PI / 2);
                mesh.AddQuad(At(-outer, outer), At(outer, outer), At(inner, inner), At(-inner, inner));

                Vertex At(float x, float z) => new(turn.TransformPoint(new(x, above, z)), Vector3.UnitY, default, colour);
            }
        }
    }

    protected override void OnUpdate()
    {
        const float pace = 7, roll = 14;    // degrees a second, and to either side
        var time = (float)Time.RealNow;
        Transform.LocalRotation = Maths.Euler(0, 0, roll * MathF.Sin(time * 0.7f)) * Maths.Euler(25, time * pace, 0);
    }
}
