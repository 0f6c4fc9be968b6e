using Varnhold.Skerrywar;

namespace Varnhold;

/// <summary>Turf on stone columns: the shapes of the land, made from the plan of a storey.</summary>
static class Terrain
{
    const float capDepth = 0.16f, capWave = 0.025f, overhang = 0.05f, bevel = 0.042f;

    /// <summary>How far soldiers keep from every edge.</summary>
    const float walkingMargin = 0.05f;

    const float beachDepth = 0.14f, beachWidth = 0.4f;

    /// <summary>Level ground at half the height of a cell.</summary>
    public static void Ground(Sculpture land, LandPlan plan, float y, bool isBeach)
    {
        foreach (var zone in plan.zones)
        {
            if (zone.height != 1) continue;
            if (isBeach) Beach(land, plan, zone.outline, y);
            else land.Face(Swatch.Grass, Vector3.UnitY, [.. zone.outline.Select(p => At(p, y))]);
        }
    }

    /// <summary>Walls, and caps of turf where the ground breaks off.</summary>
    /// <param name="y">Height of the ground, half way up the cell.</param>
    public static void Cliffs(Sculpture land, LandPlan plan, float y, bool atSea)
    {
        foreach (var border in plan.borders)
        {
            var isGround = border.high == 1;
            if (isGround && atSea)
            {
                Slope(land, border, y);
                continue;
            }
            if (isGround) Cap(land, border, y);
            var top = isGround ? y - capDepth / 2 : y + 0.5f;
            var foot = border.low == 1 ? y : y - 0.5f;
            Wall(land, border, foot, top, atSea && border.low == 0);
        }
    }

    /// <summary>A rounded edge of grass that hangs over a little, with soil below it.</summary>
    static void Cap(Sculpture land, LandPlan.Border border, float y)
    {
        var steps = Math.Max(1, Maths.Round(Vector2.Distance(border.a, border.b) / 0.1f));
        for (var i = 0; i < steps; i++)
        {
            float from = i / (float)steps, to = (i + 1) / (float)steps;
            var (a, downAtA) = Along(border, from);
            var (b, downAtB) = Along(border, to);
            float depthAtA = Depth(a), depthAtB = Depth(b);
            var outwards = At(border.down, 0);
            Vector3 Out(Vector2 p, Vector2 down, float by, float below) => At(p + down * by, y - below);
            land.Face(Swatch.Rim, outwards + Vector3.UnitY, [At(a, y), At(b, y), Out(b, downAtB, overhang, bevel), Out(a, downAtA, overhang, bevel)]);
            land.Face(Swatch.Turf, outwards, [Out(a, downAtA, overhang, bevel), Out(b, downAtB, overhang, bevel), Out(b, downAtB, overhang, depthAtB), Out(a, downAtA, overhang, depthAtA)]);
            land.Face(Swatch.Soil, -Vector3.UnitY, [Out(a, downAtA, overhang, depthAtA), Out(b, downAtB, overhang, depthAtB), At(b, y - depthAtB), At(a, y - depthAtA)], 0.7f);
        }

        // The same at the sides of the cell, whichever way the module is turned.
        static float Depth(Vector2 p) => capDepth + capWave * MathF.Cos(p.Length() * 8 * MathF.PI);
    }

    /// <summary>Upright stone columns, some of them standing out.</summary>
    static void Wall(Sculpture land, LandPlan.Border border, float foot, float top, bool isWet)
    {
        const float width = 0.17f;
        var steps = Math.Max(1, Maths.Round(Vector2.Distance(border.a, border.b) / width));
        for (var i = 0; i < steps; i++)
        {
            var (a, downAtA) = Along(border, i / (float)steps);
            var (b, downAtB) = Along(border, (i + 1) / (float)steps);
            // What decides is the distance from the middle of the cell: that is the same for the cell above, however it is turned.
            var (swatch, standing) = ((a + b) / 2).Length() switch
            {
                < 0.15f => (Swatch.Cliff, 0.05f),
                < 0.33f => (Swatch.LightCliff, 0f),
                _ => (Swatch.DarkCliff, 0.03f),
            };
            Vector2 frontA = a + downAtA * standing, frontB = b + downAtB * standing, along = (b - a).Normalised();
            Stripe(frontA, frontB, border.down, swatch);
            if (standing == 0) continue;
            Stripe(a, frontA, -along, swatch);
            Stripe(frontB, b, along, swatch);
        }

        void Stripe(Vector2 from, Vector2 to, Vector2 towards, Swatch swatch)
        {
            const float wetLine = 0.1f;
            var start = foot;
            if (isWet && foot < wetLine)
            {
                land.Face(Swatch.WetCliff, At(towards, 0), [At(from, foot), At(to, foot), At(to, wetLine), At(from, wetLine)], 0.8f);
                start = wetLine;
            }
            land.Face(swatch, At(towards, 0), [At(from, start), At(to, start), At(to, top), At(from, top)], [isWet ? 0.9f : 0.7f, isWet ? 0.9f : 0.7f, 1, 1]);
        }
    }

    /// <summary>Sand that falls towards the water.</summary>
    static void Beach(Sculpture land, LandPlan plan, Vector2[] outline, float y)
    {
        for (var i = 2; i < outline.Length; i++) Split(outline[0], outline[i - 1], outline[i], 2);

        void Split(Vector2 a, Vector2 b, Vector2 c, int times)
        {
            if (times > 0)
            {
                Vector2 ab = (a + b) / 2, bc = (b + c) / 2, ca = (c + a) / 2;
                Split(a, ab, ca, times - 1);
                Split(ab, b, bc, times - 1);
                Split(ca, bc, c, times - 1);
                Split(ab, bc, ca, times - 1);
                return;
            }
            var first = land.mesh.VertexCount;
            land.Face(Swatch.Sand, Vector3.UnitY, [On(a), On(b), On(c)]);
            var added = land.mesh.Vertices[first..];
            for (var i = 0; i < added.Length; i++) Paint(ref added[i], WayToWater(i == 0 ? a : i == 1 ? b : c));
        }

        // Light falls on sand as if it lay flat, and grass grows where it is dry.
        static void Paint(ref Vertex vertex, float wayToWater)
        {
            float grass = Maths.SmoothStep(0.3f, 0.42f, wayToWater), wet = Maths.SmoothStep(0.12f, 0.04f, wayToWater);
            vertex.Normal = Vector3.UnitY;
            vertex.Uv1 = new(grass, wet);
            vertex.Colour = Colour.Lerp(Colour.Lerp(Swatch.Sand.Colour(), Swatch.WetSand.Colour(), wet), Swatch.Grass.Colour(), grass).ToBytes();
        }

        Vector3 On(Vector2 p)
        {
            var fall = Math.Clamp(1 - WayToWater(p) / beachWidth, 0, 1);
            return At(p, y - beachDepth * fall * fall);
        }

        float WayToWater(Vector2 p)
        {
            var nearest = 1f;
            foreach (var border in plan.borders)
                if (border.low == 0 && border.high == 1) nearest = Math.Min(nearest, VectorUtility.DistanceToSegment(border.a, border.b, p));
            return nearest;
        }
    }

    /// <summary>Where a beach goes on below the water.</summary>
    static void Slope(Sculpture land, LandPlan.Border border, float y)
    {
        const float reach = 0.2f, depth = 0.4f;
        land.Face(Swatch.WetSand, At(border.down, 1),
            [At(border.a, y - beachDepth), At(border.b, y - beachDepth), At(border.b + border.downAtB * reach, y - depth), At(border.a + border.downAtA * reach, y - depth)]);
    }

    /// <summary>The surface of the sea. The second texture coordinate is 1 at the shore and 0 where the sea is open.</summary>
    public static void Water(Sculpture water, LandPlan plan)
    {
        foreach (var zone in plan.zones)
        {
            if (zone.height != 0) continue;
            var first = water.mesh.VertexCount;
            water.Face(Swatch.Water, Vector3.UnitY, [.. zone.outline.Select(p => At(p, WorldConstants.waterLevel))]);
            for (var i = 0; i < zone.outline.Length; i++)
            {
                var nearest = 0.5f;
                foreach (var border in plan.borders)
                    if (border.low == 0) nearest = Math.Min(nearest, VectorUtility.DistanceToSegment(border.a, border.b, zone.outline[i]));
                water.mesh.Vertices[first + i].Uv0.Y = 1 - nearest * 2;
            }
        }
    }

    /// <summary>Where soldiers can be: the ground without its edges. Corners of the cell stay where they are, so that squads can stand there.</summary>
    public static void Walkable(Sculpture walkable, LandPlan plan, float y)
    {
        foreach (var zone in plan.zones)
        {
            if (zone.height != 1) continue;
            Vector2[] inside = [.. zone.outline.Select(Inside)];
            if (HasRoom(zone.outline, inside)) walkable.Face(Swatch.Grass, Vector3.UnitY, [.. inside.Select(p => At(p, y))]);
        }

        // A nook that is too narrow for a soldier turns over.
        static bool HasRoom(Vector2[] outline, Vector2[] inside)
        {
            for (var i = 2; i < outline.Length; i++)
                if (Vector2.Cross(inside[i - 1] - inside[0], inside[i] - inside[0]) * Vector2.Cross(outline[i - 1] - outline[0], outline[i] - outline[0]) <= 0) return false;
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

    /// <summary>Ground and walls without any decoration, for whatever flies, falls or sails against them.</summary>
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
