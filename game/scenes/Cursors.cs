namespace Varnhold.Skerrywar;

/// <summary>What shows and steers where a gamepad points.</summary>
static class Cursors
{
    /// <summary>So that it stops beside a wall a quarter of a cell from its middle, and gets into narrow places.</summary>
    const float ballRadius = 0.25f;

    static readonly Material seenThroughRocks = new Material(Shader.Named("plain"), "Marker").Switch("_BLENDED").Switch("_OVERLAY");

    /// <summary>Rolls over the island and chooses one of its spots.</summary>
    public static readonly WorldSpaceNavSpotCursor forSpots = ForSpots();

    /// <summary>Belongs below the <see cref="IslandGameplayManager"/>.</summary>
    public static SceneObject Build()
    {
        LetBallsRoll();
        return new("Cursors") { new WorldSpaceCursorIconPool(), Marker() };
    }

    /// <summary>Over land and houses, and through all else.</summary>
    public static void LetBallsRoll()
    {
        for (var layer = 0; layer < 32; layer++)
            Physics.IgnoreLayers(GameLayers.cursors.number, layer, (GameLayers.cursorMask & 1 << layer) == 0);
    }

    static WorldSpaceNavSpotCursor ForSpots()
    {
        var cursor = new WorldSpaceNavSpotCursor { mover = new() };
        _ = new SceneObject("Spot cursor", GameLayers.cursors.number)
        {
            cursor, cursor.mover, new RigidBody { Kinematic = true }, new SphereCollider { Radius = ballRadius },
        };
        return cursor;
    }

    /// <summary>
    /// Floats where the cursor is, in the colour of all that can be done now. Rocks don't hide it, and the sea doesn't mirror it.
    /// </summary>
    static SceneObject Marker()
    {
        const int overAll = 100;
        var layer = GameLayers.background.number;
        var shadow = new SceneObject("Shadow", layer) { new SpriteRenderer(Pictures.Named("shadow")) { Colour = Colour.Hex("1d2b36") } };
        shadow.Transform.LocalRotation = Maths.Euler(90, 0, 0);
        var icon = new SceneObject("Icon", layer)
        {
            new SceneObject("Picture", layer)
            {
                new SpriteRenderer(Pictures.Named("marker")) { Material = seenThroughRocks, SortingOrder = overAll }, new Billboard(),
            },
        };
        return new("Marker", layer) { new WorldSpaceCursorIcon { shadow = shadow.Transform, icon = icon.Transform }, shadow, icon };
    }
}
