namespace Varnhold.Skerrywar;

/// <summary>Provides what becomes of soldiers who fall: how they fly, how they lie, and the stains that they leave.</summary>
sealed class Remains : Component, IslandGameplayManager.IAwake
{
    static readonly Material corpse = new Material(Shader.Named("figure"), "Corpse").Switch("_LYING_ON"),
        stain = new(Shader.Named("stain"), "Stain");

    /// <summary>
    /// How many cells the ground picture of a corpse has each way. It bends along them where it hangs over the rim of the ground.
    /// </summary>
    const int cells = 4;

    public void OnAwake(IslandGameplayManager manager)
    {
        Provide();
        if (manager.GetBelow<PoolManager>(inactive: true) is { } pools)
            pools.DefaultPools = [.. pools.DefaultPools, PrefabManager.Instance.ragdoll!, PrefabManager.Instance.buff_xuanyun!];
    }

    public static void Provide()
    {
        var shared = PrefabManager.Instance;
        shared.ragdoll = Ball();
        shared.bloodDecal = Stain("stain", GameLayers.blood);
        shared.buff_xuanyun = Stars();
        (shared.corpseMeshes, shared.corpseMaterial) = ([Lying(isMirrored: false), Lying(isMirrored: true)], corpse);
    }

    /// <summary>The ball that carries a thrown soldier. It rolls over the land, and through everybody who stands there.</summary>
    static Ragdoll Ball()
    {
        const string land = "Modules Voxels Houses LongshipModules";
        var solid = Layer.Mask(land.Split(' '));
        for (var layer = 0; layer < 32; layer++) Physics.IgnoreLayers(GameLayers.debris.number, layer, (solid & 1 << layer) == 0);
        var ball = new Ragdoll { initialPoolSize = 32, canGrow = true };
        _ = new SceneObject("Ragdoll", GameLayers.debris.number)
        {
            ball, new SphereCollider { Radius = 0.12f }, new RigidBody { Kinematic = true, Interpolate = true },
        };
        return ball;
    }

    /// <summary>Three stars that circle over the head of somebody who is stunned.</summary>
    static SelfPoolingPrefab Stars()
    {
        const int count = 3, framesARound = 72;
        const float radius = 0.095f, size = 0.24f;
        var stars = new SelfPoolingPrefab { initialPoolSize = 64, canGrow = true };
        var ring = new SceneObject("Stars", GameLayers.background.number) { stars, new Rotator { stepsPerTurn = framesARound } };
        for (var i = 0; i < count; i++)
        {
            var star = new SceneObject("Star", ring.Layer)
            {
                new Billboard { stretchHeight = false },
                new SpriteRenderer(Pictures.Named("stun-star")) { Material = Figures.figure, Colour = Figures.unhurt }, new BatchedSprite(),
            };
            star.Transform.LocalPosition = Vector3.Transform(Vector3.UnitZ * radius, Maths.Euler(0, 360f * i / count, 0));
            star.Transform.LocalScale = new(size);
            ring.Add(star);
        }
        return stars;
    }

    /// <summary>A mark that stays on the ground.</summary>
    public static SpriteStamp Stain(string picture, GameLayers.Layer layer)
    {
        var mark = new SpriteStamp();
        _ = new SceneObject(picture, layer.number)
        {
            mark, new SpriteRenderer(Pictures.Named("marks." + picture)) { Material = stain, Colour = Figures.unhurt },
        };
        return mark;
    }

    static Mesh Lying(bool isMirrored)
    {
        var mesh = new Mesh { Name = "Corpse" };
        for (var z = 0; z <= cells; z++)
            for (var x = 0; x <= cells; x++)
            {
                var place = new Vector2(x, z) / cells;
                mesh.Add(new(new(isMirrored ? 1 - place.X : place.X, 0, place.Y), Vector3.UnitY, place));
            }
        for (var z = 0; z < cells; z++)
            for (var x = 0; x < cells; x++)
            {
                var corner = z * (cells + 1) + x;
                mesh.AddTriangle(corner, corner + cells + 1, corner + 1);
                mesh.AddTriangle(corner + 1, corner + cells + 1, corner + cells + 2);
            }
        return mesh;
    }
}
