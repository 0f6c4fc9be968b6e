namespace Varnhold;

/// <summary>Turf on stone columns: the shapes of the land, made from the plan of a storey.</summary>
static class Terrain
{
    const float capDepth = 0.15f, capWave = 0.07f, overhang = 0.07f, bevel = 0.042f, rimWidth = 0.09f;

    /// <summary>How much larger the ground is than its cell, so that no gap opens where it is softened.</summary>
    const float overlap = 1.02f;

    /// <summary>How far the columns of a cliff stand out at most, and how far they may stand back.</summary>
    const float standing = 0.075f, standingBack = Weathering.mostBack * standing;

    /// <summary>How far soldiers keep from every edge.</summary>
    const float walkingMargin = 0.05f;

    const float beachDepth = 0.1f, beachWidth = 0.4f, beachWave = 0.3f;

    /// <summary>Level ground at half the height of a cell.</summary>
    public static void Ground(Sculpture land, LandPlan plan, float y, bool isBeach)
    {
        foreach (var zone in plan.zones)
        {
            if (zone.height != 1) continue;
            Vector2[] outline = [.. zone.outline.Select(p => BelowWalls(plan, p))];
            if (isBeach) Beach(land, plan, outline, y);
            else land.Face(Swatch.Grass, Vector3.UnitY, [.. outline.Select(p => At(p * overlap, y))]);
        }
    }

    /// <summary>
    /// The ground goes on a little below the cliffs that stand on it, since these have bevels and some of their columns stand back.
    /// </summary>
    static Vector2 BelowWalls(LandPlan plan, Vector2 p)
    {
        const float reach = standingBack + 0.03f;
        foreach (var border in plan.borders)
        {
            if (border.high != 2) continue;
            if (p.Near(border.a)) return p - border.downAtA * reach;
            if (p.Near(border.b)) return p - border.downAtB * reach;
        }
        return p;
    }

    /// <summary>Walls, and caps of turf where the ground breaks off.</summary>
    /// <param name="y">Height of the ground, half way up the cell.</param>
    public static void Cliffs(Sculpture land, LandPlan plan, float y, bool atSea)
    {
        foreach (var border in plan.borders)
        {
            if (border.high != 1) continue;
            if (atSea)
            {
                Slope(land, border with { a = BelowWalls(plan, border.a), b = BelowWalls(plan, border.b) }, y);
                continue;
            }
            var (closesAtA, closesAtB) = (EndsAtWall(border.a), EndsAtWall(border.b));
            Cap(land, border, y, InwardsAt(border.a, border.downAtA), InwardsAt(border.b, border.downAtB), closesAtA, closesAtB);
            if (closesAtA) Stub(land, border.a, border.downAtA, border.b - border.a, y);
            if (closesAtB) Stub(land, border.b, border.downAtB, border.a - border.b, y);
        }
        foreach (var facet in plan.facets)
        {
            if (facet.high == 1 && atSea) continue;
            // Sand falls away below the cliffs beside it.
            Wall(land, facet, foot: facet.low == 1 && !atSea ? y - 0.02f : y - 0.5f, top: facet.high == 1 ? y - capDepth / 2 : y + 0.5f);
        }

        // At a sharp corner the caps of both sides meet on the line between them.
        Vector2 InwardsAt(Vector2 end, Vector2 down)
        {
            foreach (var other in plan.borders)
                if (other.a.Near(other.b) && other.a.Near(end)) return -other.downAtA - other.downAtB;
            return -down;
        }

        bool EndsAtWall(Vector2 end) => plan.borders.Exists(other => other.high == 2 && (other.a.Near(end) || other.b.Near(end)));
    }

    /// <summary>The stump of a column where turf runs out beside a wall: it would end in a thin horn.</summary>
    static void Stub(Sculpture land, Vector2 end, Vector2 down, Vector2 towardsTurf, float y)
    {
        const float radius = 0.105f;
        var place = end + towardsTurf.Normalised() * radius * 0.7f - down * 0.02f;
        land.Column(Swatch.Cliff, Swatch.Stone, At(place, y - capDepth - 0.04f), radius, capDepth + 0.12f, turn: 0.04f);
    }

    /// <summary>A rounded edge of turf that hangs over a little, with soil below it.</summary>
    /// <param name="closesAtA">Whether the end can be seen there, because it stands out
    /// from the wall that it runs into. Then it is rounded.</param>
    static void Cap(Sculpture land, LandPlan.Border border, float y, Vector2 inwardsAtA, Vector2 inwardsAtB, bool closesAtA, bool closesAtB)
    {
        const int width = 8, bends = 3;
        const float bluntness = 0.5f;   // small enough that the columns of rock below, which stand out, don't show their tops
        const float tuck = 0.02f;   // how far the cap reaches into the wall, past its bevel
        const float lowest = 0.6f;
        var length = Vector2.Distance(border.a, border.b);
        var along = length > 0 ? (border.b - border.a) / length : default;
        float from = closesAtA ? overhang : 0, to = length - (closesAtB ? overhang : 0);
        int first = closesAtA ? bends : 0, last = first + Math.Max(1, Maths.Round(length / 0.1f)), steps = last + (closesAtB ? bends : 0);
        var (farthest, widest) = (MathF.Sqrt(1 - bluntness * bluntness), MathF.Acos(bluntness));
        Span<SheetCorner> corners = stackalloc SheetCorner[(steps + 1) * width];
        for (var i = 0; i <= steps; i++)
        {
            // The cap hangs over less and less towards a wall, and around its end.
            var (gone, hangs) = MathF.SinCos(Math.Max(0, Math.Max(first - i, i - last)) / (float)bends * widest);
            if (i < first) gone = -gone;
            var place = Maths.Lerp(from, to, (i - first) / (float)(last - first)) + gone / farthest * (overhang + tuck);
            var (edge, down) = Along(border, length > 0 ? place / length : i / (float)steps);
            if (place < 0 || place > length) edge += along * (place - Math.Clamp(place, 0, length));
            var toWall = Math.Min(closesAtA ? place : 1, closesAtB ? length - place : 1);
            var fullness = closesAtA || closesAtB ? Maths.SmoothStep(0, Math.Min(0.25f, length), toWall) : 1;
            hangs *= Maths.Lerp(lowest, 1, fullness);
            var (facing, inwards) = (down * hangs + along * gone, i == 0 ? inwardsAtA : i == steps ? inwardsAtB : -down);
            var section = corners[(i * width)..];
            section[0] = On(-rimWidth, 0.006f, 0, Swatch.Rim) with { Cover = 0 };
            section[1] = On(overhang - bevel, 0.004f, 0.15f, Swatch.Rim) with { Cover = 0.4f };
            section[2] = On(overhang - bevel * 0.3f, -bevel * 0.3f, 0.7f, Swatch.Rim);
            section[3] = On(overhang, -bevel, 1, Swatch.Turf);
            section[4] = On(overhang - 0.005f, -capDepth * 0.6f, 1.05f, Swatch.Turf) with { Hang = capWave * fullness };
            section[5] = On(overhang - 0.01f, -capDepth * 0.72f, 1.1f, Swatch.Soil) with { Hang = capWave * fullness };
            section[6] = On(overhang - 0.025f, -capDepth, 1.4f, Swatch.Soil, 0.9f) with { Hang = capWave * fullness };
            section[7] = On(-standingBack - 0.01f, -capDepth + 0.02f, 2, Swatch.Soil, 0.5f) with { Hang = capWave * fullness };

            // lean: a quarter turn from up to outwards, and another one to down.
            SheetCorner On(float outwards, float above, float lean, Swatch swatch, float air = 1)
            {
                var (sin, cos) = MathF.SinCos(lean * MathF.PI / 2);
                return new(At(edge + (outwards > 0 ? down * hangs * outwards : -inwards * outwards), y + above),
                    At(facing * sin, cos), swatch, air);
            }
        }
        land.Sheet(width, corners);
        if (closesAtA) Close(corners[..width], border.a - along * tuck - border.downAtA * (standingBack + 0.01f), -along);
        if (closesAtB) Close(corners[^width..], border.b + along * tuck - border.downAtB * (standingBack + 0.01f), along);

        void Close(ReadOnlySpan<SheetCorner> section, Vector2 end, Vector2 towards)
        {
            Span<SheetCorner> side = stackalloc SheetCorner[width * 2];
            for (var i = 0; i < width; i++)
            {
                side[i] = section[i] with { Normal = At(towards, 0) };
                side[width + i] = side[i] with { Place = At(end, section[i].Place.Y) };
            }
            land.Sheet(width, side);
        }
    }

    /// <summary>An upright column of rock with narrow bevels. How far it stands out is left to each place of the island.</summary>
    static void Wall(Sculpture land, LandPlan.Facet facet, float foot, float top)
    {
        const float edge = 0.014f, behind = edge + 0.01f + standingBack, past = 0.008f, crease = 0.15f, belowTurf = 0.5f;
        Vector2 first = facet.foot[0], last = facet.foot[^1], middle = (first + last) / 2, along = (last - first).Normalised();
        Span<(Vector2 place, Vector2 normal, bool moves)> plan = stackalloc (Vector2, Vector2, bool)[facet.foot.Length + 2 + 6];
        var count = 0;
        // The next column ends at the same point, and both reach a little past it: no light shines through.
        plan[count++] = (first - facet.downAtFirst * behind - along * past, -along, false);
        plan[count++] = (first - facet.down * edge, -along, true);
        plan[count++] = (first - facet.down * edge, facet.down - along, true);
        plan[count++] = (first + along * edge, facet.down - along, true);
        plan[count++] = (first + along * edge, facet.down, true);
        foreach (var between in facet.foot.AsSpan()[1..^1]) plan[count++] = (between, facet.down, true);
        plan[count++] = (last - along * edge, facet.down, true);
        plan[count++] = (last - along * edge, facet.down + along, true);
        plan[count++] = (last - facet.down * edge, facet.down + along, true);
        plan[count++] = (last - facet.down * edge, along, true);
        plan[count++] = (last - facet.downAtLast * behind + along * past, along, false);

        Span<SheetCorner> corners = stackalloc SheetCorner[count * 3];
        for (var i = 0; i < count; i++)
        {
            var (place, normal, moves) = plan[i];
            var corner = new SheetCorner(At(place, foot), At(normal, 0), Swatch.Cliff, facet.low == 1 ? 0.65f : 1)
            {
                ToColumn = middle - place, Push = moves ? facet.down * standing : default,
            };
            corners[i] = corner;
            corners[count + i] = corner with { Place = At(place, Math.Min(foot + crease, (foot + top) / 2)), Air = 1 };
            corners[count * 2 + i] = corner with { Place = At(place, top), Air = facet.high == 1 ? belowTurf : 1 };
        }
        land.Sheet(count, corners[..(count * 3)]);
    }

    /// <summary>Lets a part of a wall look like the column of rock that goes on above it, and stand out as far.</summary>
    /// <param name="middle">The middle of the column's foot.</param>
    public static void JoinColumn(Span<Vertex> vertices, Vector2 middle, Vector2 down)
    {
        foreach (ref var vertex in vertices)
        {
            var place = new Vector2(vertex.Position.X, vertex.Position.Z);
            vertex.Uv1 = middle - place;
            if (Vector2.Dot(place - middle, down) > -0.01f) vertex.Uv2 = down * standing;
        }
    }

    /// <summary>Sand that falls away towards the water.</summary>
    static void Beach(Sculpture land, LandPlan plan, Vector2[] outline, float y)
    {
        const int steps = 4;
        Span<SheetCorner> corners = stackalloc SheetCorner[(steps + 1) * (steps + 1)];
        for (var i = 2; i < outline.Length; i++)
        {
            // A triangle as a sheet whose first row is one point.
            for (var j = 0; j <= steps; j++)
                for (var k = 0; k <= steps; k++)
                    corners[j * (steps + 1) + k] =
                        On(Maths.Lerp(outline[0], Maths.Lerp(outline[i - 1], outline[i], k / (float)steps), j / (float)steps));
            land.Sheet(steps + 1, corners);
        }

        SheetCorner On(Vector2 p)
        {
            const float near = 0.02f;
            var height = Height(p);
            var slope = new Vector2(Height(p + new Vector2(near, 0)) - height, Height(p + new Vector2(0, near)) - height) / near;
            return new(At(p * overlap, height), At(-slope, 1), Swatch.Grass) { Ebb = beachWave * Fall(p) * Fall(p) };
        }

        float Height(Vector2 p) => y - beachDepth * Fall(p) * Fall(p);

        float Fall(Vector2 p) => Math.Clamp(1 - WayToWater(p) / beachWidth, 0, 1);

        float WayToWater(Vector2 p)
        {
            var nearest = 1f;
            foreach (var border in plan.borders)
                if (border.low == 0 && border.high == 1)
                    nearest = Math.Min(nearest, VectorUtility.DistanceToSegment(border.a, border.b, p));
            return nearest;
        }
    }

    /// <summary>The slope on which a beach goes on below the water.</summary>
    static void Slope(Sculpture land, LandPlan.Border border, float y)
    {
        const float reach = 0.2f, depth = 0.4f;
        land.Face(Swatch.WetSand, At(border.down, 1),
            [At(border.a, y - beachDepth - beachWave), At(border.b, y - beachDepth - beachWave),
                At(border.b + border.downAtB * reach, y - depth), At(border.a + border.downAtA * reach, y - depth)]);
    }

    /// <summary>The surface of the sea. The second texture coordinate is 1 at the shore and 0 where the sea is open.</summary>
    public static void Water(Sculpture water, LandPlan plan)
    {
        foreach (var zone in plan.zones)
        {
            if (zone.height != 0) continue;
            var first = water.mesh.VertexCount;
            water.Face(Swatch.Water, Vector3.UnitY, [.. zone.outline.Select(p => At(p, WorldConstants.waterLevel))]);
            foreach (ref var vertex in water.mesh.Vertices[first..])
            {
                var p = new Vector2(vertex.Position.X, vertex.Position.Z);
                var nearest = 0.5f;
                foreach (var border in plan.borders)
                    if (border.low == 0) nearest = Math.Min(nearest, VectorUtility.DistanceToSegment(border.a, border.b, p));
                vertex.Uv0.Y = 1 - nearest * 2;
            }
        }
    }

    /// <summary>
    /// The ground where soldiers can be, which leaves out the edges. Corners of the cell
    /// stay where they are, so that squads can stand there.
    /// </summary>
    public static void Walkable(Sculpture walkable, LandPlan plan, float y)
    {
        foreach (var zone in plan.zones)
        {
            if (zone.height != 1) continue;
            Vector2[] inside = [.. zone.outline.Select(Inside)];
            if (HasRoom(zone.outline, inside)) walkable.Face(Swatch.Grass, Vector3.UnitY, [.. inside.Select(p => At(p, y))]);
        }

        // Whether a soldier has room. A nook that is too narrow for him turns over when the edges are left out.
        static bool HasRoom(Vector2[] outline, Vector2[] inside)
        {
            for (var i = 2; i < outline.Length; i++)
                if (Vector2.Cross(inside[i - 1] - inside[0], inside[i] - inside[0])
                    * Vector2.Cross(outline[i - 1] - outline[0], outline[i] - outline[0]) <= 0) return false;
            return true;
        }

        Vector2 Inside(Vector2 p)
        {
            var away = Vector2.Zero;
            foreach (var border in plan.borders)
            {
                if (border.high != 1 && border.low != 1) continue;
                var toGround = border.high == 1 ? -1 : 1;
                if (p.Near(border.a)) away += border.downAtA * toGround;
                else if (p.Near(border.b)) away += border.downAtB * toGround;
            }
            return p + away.Normalised() * walkingMargin;
        }
    }

    /// <summary>The ground and walls without any decoration, for things that fly, fall or sail against them.</summary>
    public static void Collider(Sculpture collider, LandPlan plan, float y)
    {
        foreach (var zone in plan.zones)
            if (zone.height == 1) collider.Face(Swatch.Stone, Vector3.UnitY, [.. zone.outline.Select(p => At(p, y))]);
        foreach (var border in plan.borders)
        {
            float foot = border.low == 1 ? y : y - 0.5f, top = border.high == 1 ? y : y + 0.5f;
            collider.Face(Swatch.Stone, At(border.down, 0), [At(border.a, foot), At(border.b, foot), At(border.b, top), At(border.a, top)]);
        }
    }

    static (Vector2 point, Vector2 down) Along(LandPlan.Border border, float t) =>
        (Maths.Lerp(border.a, border.b, t), Maths.Lerp(border.downAtA, border.downAtB, t).Normalised());

    /// <summary>A point of a plan at a height. With height 0, a direction.</summary>
    public static Vector3 At(Vector2 p, float y) => new(p.X, y, p.Y);
}
