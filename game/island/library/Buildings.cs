/*
 * Models a toy house and makes it a scene object that can be entered into the game. House gathers
 * walls, openings, roof and chimney in one Sculpture, and only when that is complete does
 * Household.MoveIn get its mesh, with an object that already has its House component and its
 * collider. Walls and Roof never exchange a result: they fit together because both measure from
 * the same constants, so a change to one of these has to suit both.
 */
using Varnhold.Skerrywar;

namespace Varnhold;

/// <summary>Houses like toys: white planks, a roof that sags a little, warm windows.</summary>
static class Buildings
{
    /// <summary>
    /// The first three are fractions of a house's height, but roofDepth is a plain length. At
    /// height 1 the walls end at 0.38, and the ridge falls from 0.8 in its middle to 0.71 at the
    /// tips of the roof.
    /// </summary>
    const float eaves = 0.38f, ridge = 0.8f, sag = 0.09f, roofDepth = 0.05f;

    /// <summary>A house in the middle of its cell, its ridge along x.</summary>
    /// <param name="hasTurf">On the roof; else shingles.</param>
    public static SceneObject House(int type, int coins, Vector2 size, float height, bool hasTurf, Vector3 place = default)
    {
        var shape = new Sculpture();
        Walls(shape, size, height);
        Roof(shape, size, height, hasTurf);
        // The chimney stands astride the ridge and begins as low as the eaves, because a box has
        // no floor and its open end must stay hidden below the roof.
        shape.Box(Swatch.Stone, Swatch.Stone, new(size.X * 0.22f, eaves * height, -0.06f), new(size.X * 0.22f + 0.11f, (ridge + 0.12f) * height, 0.05f));
        // Its cap juts out by 0.02 all round and starts below the top of the shaft, so there is no
        // gap between them.
        shape.Box(Swatch.Stone, Swatch.Stone, new(size.X * 0.22f - 0.02f, (ridge + 0.1f) * height, -0.08f), new(size.X * 0.22f + 0.13f, (ridge + 0.14f) * height, 0.07f));
        var house = new SceneObject("House", GameLayers.houses.number)
        {
            new House { houseType = type, coins = coins },
            new BoxCollider { Centre = new(0, ridge * height / 2, 0), Size = new(size.X, ridge * height, size.Y) },
        };
        Household.MoveIn(house, shape.mesh, size, height);
        house.Transform.LocalPosition = place;
        return house;
    }

    /// <summary>The largest one, over two cells.</summary>
    public static SceneObject Hall()
    {
        // Once turned, the house reaches from -0.25 to 1.25 along z, centred between the cells at
        // z 0 and 1.
        var hall = House(3, 3, new(1.5f, 0.6f), 1.1f, hasTurf: true, new(0, 0, 0.5f));
        hall.Transform.LocalEuler = new(0, 90, 0);
        return hall;
    }

    static void Walls(Sculpture shape, Vector2 size, float height)
    {
        // The gable's tip keeps to the lowest point of the ridge, less the roof's thickness, so it
        // can't poke through: 0.66 at height 1.
        float x = size.X / 2, z = size.Y / 2, top = eaves * height, gable = (ridge - sag) * height - roofDepth;
        // A little higher than the light of its windows on the ground
        shape.Box(Swatch.Stone, Swatch.Stone, new(-x - 0.015f, -0.02f, -z - 0.015f), new(x + 0.015f, 0.056f, z + 0.015f));
        shape.Box(Swatch.Wall, Swatch.Wall, new(-x, 0.05f, -z), new(x, top, z));
        foreach (var side in (float[])[-1, 1])
        {
            var outwards = new Vector3(side, 0, 0);
            shape.Face(Swatch.Wall, outwards, [new(side * x, top, -z), new(side * x, top, z), new(side * x, gable, 0)]);
            Panel(shape, Swatch.DarkWood, new(side * x, top + 0.1f * height, 0), outwards, 0.1f, 0.1f);
            // The longer vector only pushes the pane further out than its frame, 0.0096 against
            // 0.008, so that the two don't lie in one plane.
            Panel(shape, Swatch.Window, new(side * x, top + 0.1f * height, 0), outwards * 1.2f, 0.07f, 0.07f);
        }
        // Openings follow every 0.24 along the long walls, as many as fit: a length of 0.62 gets
        // two, 0.86 three and 1.5 six.
        for (var at = -x + 0.16f; at < x - 0.1f; at += 0.24f)
        {
            // The second opening, at 0.16 + 0.24 from the corner, is the door. The tolerance
            // absorbs rounding in the summed steps. A house no longer than 0.5 gets none.
            var isDoor = Math.Abs(at + x - 0.4f) < 0.01f;
            foreach (var side in (float[])[-1, 1])
            {
                var outwards = new Vector3(0, 0, side);
                if (isDoor && side < 0)
                {
                    Panel(shape, Swatch.DarkWood, new(at, 0.05f + 0.12f * height, side * z), outwards, 0.13f, 0.24f * height);
                    continue;
                }
                Panel(shape, Swatch.DarkWood, new(at, 0.23f * height, side * z), outwards, 0.13f, 0.13f * height);
                Panel(shape, Swatch.Window, new(at, 0.23f * height, side * z), outwards * 1.2f, 0.09f, 0.09f * height);
            }
        }
    }

    /// <summary>A flat piece on a wall.</summary>
    static void Panel(Sculpture shape, Swatch swatch, Vector3 middle, Vector3 outwards, float width, float height)
    {
        // Needs a wall that stands upright: for a vertical direction the cross product would be
        // zero.
        Vector3 along = Vector3.Cross(outwards, Vector3.UnitY).Normalised() * width / 2, up = new(0, height / 2, 0);
        middle += outwards * 0.008f;
        shape.Face(swatch, outwards, [middle - along - up, middle + along - up, middle + along + up, middle - along + up]);
    }

    /// <summary>Highest in the middle, and bent a little on its way down.</summary>
    static void Roof(Sculpture shape, Vector2 size, float height, bool hasTurf)
    {
        const int lengths = 4, courses = 5;
        float halfLength = size.X / 2 + 0.07f, halfWidth = size.Y / 2 + 0.09f;
        foreach (var side in (float[])[-1, 1])
        {
            for (var i = 0; i < lengths; i++)
            {
                // Neighbouring strips work out their common edge from the same fraction, so they
                // meet exactly.
                float from = Maths.Lerp(-halfLength, halfLength, i / (float)lengths), to = Maths.Lerp(-halfLength, halfLength, (i + 1) / (float)lengths);
                for (var j = 0; j < courses; j++)
                {
                    float high = j / (float)courses, low = (j + 1) / (float)courses;
                    var swatch = !hasTurf ? Swatch.Roof : j == courses - 1 ? Swatch.Turf : Swatch.CoolGrass;
                    var underNext = hasTurf ? 1 : 0.55f;   // each course lies a little below the one above it
                    shape.Face(swatch, new(0, 1, side), [On(from, high), On(to, high), On(to, low), On(from, low)], [underNext, underNext, 1, 1]);
                }
                var below = new Vector3(0, -roofDepth, 0);
                shape.Face(hasTurf ? Swatch.Soil : Swatch.DarkWood, new(0, 0, side), [On(from, 1), On(to, 1), On(to, 1) + below, On(from, 1) + below]);
                // One face spans the whole slope below the bent courses. These dip by 0.03 at
                // most, less than roofDepth, so the underside stays beneath them.
                shape.Face(Swatch.DarkWood, -Vector3.UnitY, [On(from, 1) + below, On(to, 1) + below, On(to, 0) + below, On(from, 0) + below], 0.5f);
            }
            foreach (var end in (float[])[-halfLength, halfLength])
                shape.Face(Swatch.DarkWood, new(end, 0, 0), [On(end, 0), On(end, 1), On(end, 1) - new Vector3(0, roofDepth, 0), On(end, 0) - new Vector3(0, roofDepth, 0)]);

            Vector3 On(float x, float down)
            {
                // The square makes the ridge sink slowly near the middle and faster towards the
                // ends, equally on both.
                var top = (ridge - sag * x * x / (halfLength * halfLength)) * height;
                var foot = eaves * height - 0.04f;
                // Runs from the ridge at 0 to the eaves at 1. At height 1, x 0 and halfway down,
                // the straight line gives 0.57 and the bend lowers it to 0.54.
                return new(x, Maths.Lerp(top, foot, down) - 0.03f * MathF.Sin(down * MathF.PI), side * halfWidth * down);
            }
        }
    }
}
