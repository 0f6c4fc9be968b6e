namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Spreads letters along a gentle arc and lets them lean, as the names of waters stand on charts. Words whose letters are joined, or have
/// signs above and below them, stay as they are.
/// </summary>
sealed class WaterLettering : MeshEffect
{
    const float spread = 1.26f, lean = 0.2f, rise = 13;

    const int cornersOfLetter = 4;

    static bool StandsAlone(char letter) => letter is < '\u0590' or > '\u1fff' || !char.IsLetter(letter);

    protected override void Modify(Mesh mesh)
    {
        if (!Get<Text>()!.Value.All(StandsAlone) || mesh.VertexCount == 0) return;
        var half = mesh.Vertices.ToArray().Max(static corner => Math.Abs(corner.Position.X)) * spread;
        for (var i = 0; i < mesh.VertexCount; i += cornersOfLetter)
        {
            var letter = mesh.Vertices.Slice(i, cornersOfLetter);
            var middle = (letter[0].Position.X + letter[2].Position.X) / 2;
            var way = middle * spread / half;
            var turn = Matrix3x2.CreateRotation(-2 * rise * way / half)
                * Matrix3x2.CreateTranslation(middle * spread, rise * (1 - way * way));
            foreach (ref var corner in letter)
            {
                var (x, y) = (corner.Position.X - middle, corner.Position.Y);
                corner.Position = Vector2.Transform(new(x + lean * y, y), turn).WithZ();
            }
        }
    }
}
