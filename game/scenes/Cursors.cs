namespace Varnhold.Skerrywar;

/// <summary>The cursor of a gamepad, which the player moves over the island.</summary>
static class Cursors
{
    /// <summary>
    /// Radius of the cursor's ball. It stops beside a wall a quarter of a cell from its middle, and gets into narrow places.
    /// </summary>
    const float ballRadius = 0.25f;

    static readonly Material seenThroughRocks = new Material(Shader.Named("plain"), "Marker").Switch("_BLENDED").Switch("_OVERLAY");

    /// <summary>A cursor that rolls over the island and chooses one of its spots.</summary>
    public static readonly WorldSpaceNavSpotCursor forSpots = ForSpots();

    /// <summary>Belongs below the <see cref="IslandGameplayManager"/>.</summary>
    public static SceneObject Build()
    {
        LetBallsRoll();
        return new("Cursors") { new WorldSpaceCursorIconPool(), Marker() };
    }

    /// <summary>Lets the balls roll over land and houses, and through all else.</summary>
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

    /// <summary>The mark for a place where something can be done. Nothing hides it.</summary>
    public static SceneObject Mark()
    {
        const int overAll = 100;
        return new("Picture", GameLayers.cursors.number)
        {
            new SpriteRenderer(Pictures.Named("marker")) { Material = seenThroughRocks, SortingOrder = overAll }, new Billboard(),
        };
    }

    /// <summary>
    /// The mark that floats where the cursor is, in the colour of all that can be done now. Rocks don't hide it, and the sea doesn't
    /// reflect it.
    /// </summary>
    static SceneObject Marker()
    {
        var layer = GameLayers.cursors.number;
        var shadow = new SceneObject("Shadow", layer) { new SpriteRenderer(Pictures.Named("shadow")) { Colour = Colour.Hex("1d2b36") } };
        shadow.Transform.LocalRotation = Maths.Euler(90, 0, 0);
        var icon = new SceneObject("Icon", layer)
        {
            Mark(),
        };
        return new("Marker", layer) { new WorldSpaceCursorIcon { shadow = shadow.Transform, icon = icon.Transform }, shadow, icon };
    }
}
