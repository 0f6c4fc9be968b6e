namespace Varnhold.Skerrywar.UI;

/// <summary>Draws houses, trees and stairs as small and simple as on a map.</summary>
/// <param name="at">Finds where a point of the island, seen from above, and a height lie on the picture.</param>
/// <param name="hasSnow">Whether snow lies on roofs and branches.</param>
sealed class Miniatures(Brush brush, Func<Vector2, float, Vector2> at, bool hasSnow)
{
    const float inkWidth = 2;

    static readonly Colour roof = Colour.Hex("7d5a45"), shadedRoof = Colour.Hex("5c4138"), wall = Colour.Hex("f4ede0"),
        shadedWall = Colour.Hex("cbc3b4"), door = Colour.Hex("5e3b30"), window = Colour.Hex("ffc861"),
        needles = Colour.Hex("5b8050"), shadedNeedles = Colour.Hex("406240"),
        step = Colour.Hex("e6dcc4"), shadedStep = Colour.Hex("b3a78f"), soot = Colour.Hex("6b655f"), shadedSoot = Colour.Hex("45423f");

    /// <param name="growth">How much larger than on the island it is drawn.</param>
    public void House(IslandPlan.Building house, float growth)
    {
        const float eaves = 0.42f, overhang = 0.07f;
        // Of a house one sees a gable, a side and the roof above that.
        Vector2 along = TowardsEye(house.ridge) * growth, across = TowardsEye(new(-house.ridge.Y, house.ridge.X)) * growth;
        Vector2 gable = along * house.size.X / 2, side = across * house.size.Z / 2;
        Vector2 roofEnd = gable + along * overhang, roofSide = side + across * overhang;
        float top = house.size.Y * growth, low = top * eaves, lowest = low - (top - low) * overhang / (house.size.Z / 2);
        Vector2[] gableWall = [At(gable - side, 0), At(gable + side, 0), At(gable + side, low), At(gable, top), At(gable - side, low)],
            sideWall = [At(gable + side, 0), At(side - gable, 0), At(side - gable, low), At(gable + side, low)],
            slope = [At(roofEnd, top), At(roofEnd + roofSide, lowest), At(roofSide - roofEnd, lowest), At(-roofEnd, top)];

        var isGableLit = Vector2.Dot(along, ChartView.right) < 0;    // the light comes from the left
        Ink(gableWall, sideWall, slope);
        Face(gableWall, isGableLit ? wall : shadedWall);
        Face(sideWall, isGableLit ? shadedWall : wall);
        brush.Fill(new(Pane(gable, side, -0.28f, 0.28f, 0, 0.8f)), door);
        brush.Fill(new(Pane(side, gable, -0.62f, -0.18f, 0.3f, 0.72f), Pane(side, gable, 0.18f, 0.62f, 0.3f, 0.72f)), window);
        Face(slope, Snowy(isGableLit ? shadedRoof : roof, 0.85f));

        Vector2 At(Vector2 aside, float height) => at(house.place.ToGround2D() + aside, house.place.Y + height);

        // A part of a wall, from its middle out and from its foot up.
        Vector2[] Pane(Vector2 wall, Vector2 half, float from, float to, float foot, float head)
        {
            Vector2 a = wall + half * from, b = wall + half * to;
            return [At(a, foot * low), At(b, foot * low), At(b, head * low), At(a, head * low)];
        }
    }

    /// <summary>What a fire has left of a house: black walls around a floor of ashes.</summary>
    public void Ruin(IslandPlan.Building house, float growth)
    {
        Vector2 gable = TowardsEye(house.ridge) * growth * house.size.X / 2,
            side = TowardsEye(new(-house.ridge.Y, house.ridge.X)) * growth * house.size.Z / 2;
        var height = house.size.Y * growth;
        Vector2[] floor = [At(-gable - side, 0), At(gable - side, 0), At(gable + side, 0), At(side - gable, 0)];
        brush.Outline(new(floor), 12, Palette.ink.WithAlpha(0.3f), blur: 3);
        Vector2[][] walls =
        [
            Wall(-gable - side, side - gable, 0.3f, 0.62f, 0.9f, 0.5f, 0.36f),
            Wall(-gable - side, gable - side, 0.3f, 0.44f, 0.2f, 0.5f, 0.4f),
            Wall(gable - side, gable + side, 0.4f, 0.5f, 0.22f, 0.3f, 0.12f),
            Wall(side - gable, gable + side, 0.36f, 0.2f, 0.26f, 0.08f, 0.12f),
        ];
        Ink([floor, .. walls]);
        brush.Fill(new(floor), Palette.ink);
        for (var i = 0; i < walls.Length; i++) Face(walls[i], Snowy(i % 2 == 0 ? soot : shadedSoot, 0.3f));

        Vector2 At(Vector2 aside, float up) => at(house.place.ToGround2D() + aside, house.place.Y + up * height);

        // Its upper edge is broken at even distances.
        Vector2[] Wall(Vector2 from, Vector2 to, params float[] tops) =>
            [At(to, 0), At(from, 0), .. tops.Select((top, i) => At(Maths.Lerp(from, to, i / (tops.Length - 1f)), top))];
    }

    /// <summary>A pine of three tiers, one above the other.</summary>
    public void Tree(Vector3 place, float height)
    {
        var foot = at(place.ToGround2D(), place.Y);
        brush.Fill(Shape.Disc(foot + new Vector2(0.1f * height, 0), new Vector2(0.32f, 0.11f) * height), Palette.ink.WithAlpha(0.2f));
        for (var tier = 0; tier < 3; tier++)
        {
            float low = 0.26f * tier, half = 0.27f - 0.055f * tier;
            Vector2 top = At(0, low + 0.48f), middle = At(0, low - 0.035f);
            Vector2[] left = [top, At(-half, low + 0.035f), At(-half / 2, low - 0.018f), middle],
                right = [top, middle, At(half / 2, low - 0.018f), At(half, low + 0.035f)];
            Ink(left, right);
            brush.Fill(new(left), Snowy(needles, 0.6f));
            brush.Fill(new(right), shadedNeedles);
        }

        Vector2 At(float aside, float up) => foot + new Vector2(aside, up) * height;
    }

    public void Stairs(IslandPlan.Flight stairs)
    {
        const int steps = 6;
        const float halfWidth = 0.3f;
        Vector2 foot = stairs.foot.ToGround2D(), way = stairs.top.ToGround2D() - foot;
        var side = TowardsEye(new Vector2(-way.Y, way.X).Normalised()) * halfWidth;
        Vector2[] flank = [At(0, 0, 1), At(steps, 0, 1), At(steps, steps, 1)];
        var fronts = new Vector2[steps][];
        var treads = new Vector2[steps][];
        for (var i = 0; i < steps; i++)
        {
            fronts[i] = [At(i, i, -1), At(i, i, 1), At(i, i + 1, 1), At(i, i + 1, -1)];
            treads[i] = [At(i, i + 1, -1), At(i, i + 1, 1), At(i + 1, i + 1, 1), At(i + 1, i + 1, -1)];
        }
        Ink([flank, .. fronts, .. treads]);
        foreach (var face in (Vector2[][])[flank, .. fronts]) brush.Fill(new(face), shadedStep);
        foreach (var tread in treads) brush.Fill(new(tread), step);

        // Ahead and up are counted in steps. The side nearer to the eye is 1, the other one −1.
        Vector2 At(float ahead, float up, float aside) => at(foot + way * ahead / steps + side * aside, stairs.foot.Y + up / steps);
    }

    /// <summary>The one of two opposite directions that leads nearer to the eye.</summary>
    static Vector2 TowardsEye(Vector2 way) => Vector2.Dot(way, ChartView.away) > 0 ? -way : way;

    Colour Snowy(Colour colour, float cover) => hasSnow ? Colour.Lerp(colour, Mood.Snow, cover) : colour;

    /// <summary>Draws the line around a thing. What lies inside is painted over.</summary>
    void Ink(params ReadOnlySpan<Vector2[]> faces)
    {
        foreach (var face in faces) brush.Outline(new(face), 2 * inkWidth, Palette.ink);
    }

    void Face(Vector2[] face, Colour colour)
    {
        brush.Fill(new(face), colour);
        brush.Outline(new(face), inkWidth * 0.8f, Palette.ink);
    }
}
