namespace Varnhold.Skerrywar.UI;

/// <summary>Shows one sprite over its whole rectangle, as a rule mirrored: raiders look towards the island that they come to.</summary>
public sealed class HeadshotImage : SpriteGraphic, IReadable
{
    /// <summary>Whether the sprite is shown as it was drawn.</summary>
    public bool flipX;

    protected override void OnEnable() => KeepReadable();

    public void KeepReadable() => Mirror.TurnBack(this);

    /// <summary>A second set of coordinates says where in the rectangle a corner is, whatever the sprite's place on its sheet.</summary>
    protected override void Fill(Mesh mesh)
    {
        if (sprite is null) return;
        for (var i = 0; i < 4; i++)
        {
            var corner = new Vector2(i % 2, i / 2);
            var seen = flipX ? corner : corner with { X = 1 - corner.X };
            mesh.Add(new(new(RectTransform.Rect.PointAt(corner), 0), Vector3.UnitZ, sprite.UvArea.PointAt(seen), Colour) { Uv1 = corner });
        }
        mesh.AddTriangle(0, 2, 1);
        mesh.AddTriangle(1, 2, 3);
    }
}
