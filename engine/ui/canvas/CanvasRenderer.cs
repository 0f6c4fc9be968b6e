/*
 * Queues the batches that the canvas's painter holds, one draw each, and shows nothing once the
 * canvas clears the painter on leaving or ceasing to be a root in the world.
 */
namespace Engine;

/// <summary>Shows cameras a canvas that stands in the world. The canvas adds this component itself.</summary>
public sealed class CanvasRenderer : Renderer
{
    internal CanvasPainter? painter;

    public override Box Bounds
    {
        get
        {
            if (painter is null || painter.Batches.IsEmpty) return new(Transform.Position, Vector3.Zero);
            var all = painter.Batches[0].Mesh.Bounds;
            foreach (var batch in painter.Batches[1..]) all = all.Including(batch.Mesh.Bounds);
            // The painter writes vertices in the canvas's own space, so the joined box still needs
            // the object's matrix.
            return all.Through(Transform.WorldMatrix);
        }
    }

    internal override void Submit(DrawQueue queue)
    {
        if (painter is null) return;
        foreach (var batch in painter.Batches)
        {
            batch.UpdateMaterial();
            queue.Add(SortingOrder, batch.Mesh, batch.Material, batch.Properties,
                Transform.WorldMatrix, Transform.Rotation, Transform.Position);
        }
    }
}
