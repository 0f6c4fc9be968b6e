namespace Varnhold.Skerrywar;

/// <summary>Marks on the ground that show where squads can go and where they are going.</summary>
static class GroundMarks
{
    /// <summary>Materials of the place where a squad is going, and of the way there. Both get the squad's colour.</summary>
    public static readonly Material end = new(Shader.Named("mark"), "Path end"), route = new(Shader.Named("route"), "Route");

    static readonly Material ground = new(Shader.Named("mark"), "Spot"), ring = new(Shader.Named("mark"), "Chosen spot"),
        aim = new(Shader.Named("mark"), "Target"), aimed = new(Shader.Named("mark"), "Aimed at"),
        aimOnGround = new(Shader.Named("aim"), "Aim"), aimAbove = new Material(Shader.Named("aim"), "Aim above").Switch("_OVERLAY");

    /// <summary>How much clearer a spot's ring is below the pointer. Elsewhere it can hardly be seen.</summary>
    const float hoverStrength = 250;

    static GroundMarks()
    {
        ground.Set("_Color", Colour.Hex("fff3d6").WithAlpha(0.36f));
        ground.Set("_Fill", 1);
        ring.Set("_Color", Colour.Hex("f3a32b").WithAlpha(1 / hoverStrength));
        ring.Set("_Outline", 1);
        ring.Set("_Shade", 0.3f);
        aim.Set("_Color", Colour.Hex("f3a32b").WithAlpha(0.22f));
        aim.Set("_Fill", 1);
        aimed.Set("_Color", Colour.Hex("f3a32b").WithAlpha(0.5f));
        aimed.Set("_Outline", 1);
    }

    /// <summary>A spot at which the squad's ability can be aimed. The one below the pointer shines.</summary>
    public static readonly TargetNavSpot target = Target();

    /// <summary>The way of an ability to the spot that the player points at.</summary>
    public static SceneObject Aim(AimWay way)
    {
        MeshRenderer ground = new() { Material = aimOnGround }, air = new() { Material = aimAbove, SortingOrder = 50 };
        return new("Aim")
        {
            new AimMark { way = way, ground = ground, air = air }, new SceneObject("Ground") { ground }, new SceneObject("Air") { air },
        };
    }

    static TargetNavSpot Target()
    {
        MeshRenderer colour = new() { Material = aim }, chosen = new() { Material = aimed };
        var mark = new TargetNavSpot();
        _ = new SceneObject("Target")
        {
            mark, colour, new TargetNavSpotHighlight { colorRenderer = colour, hoverTargetAlpha = 2.5f },
            new SceneObject("Ring") { chosen, new TargetMeshCopy(), new TargetMeshAlpha { alphaRenderer = chosen, hoverTargetAlpha = 2 } },
        };
        return mark;
    }

    /// <summary>A spot to which the chosen squad can go: the ground around it is lighter. Below the pointer it gets a ring.</summary>
    public static SceneObject Spot()
    {
        MeshRenderer colour = new() { Material = ground }, chosen = new() { Material = ring };
        return new("Mark")
        {
            new TargetNavSpot { autoReturnToPool = false },
            colour, new TargetNavSpotHighlight { colorRenderer = colour, hoverTargetAlpha = 2.5f },
            new SceneObject("Ring")
            {
                chosen, new TargetMeshCopy(), new TargetMeshAlpha { alphaRenderer = chosen, hoverTargetAlpha = hoverStrength },
            },
        };
    }
}
