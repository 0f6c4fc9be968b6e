namespace Varnhold.Skerrywar.WorldEnvironment;

/// <summary>
/// Thousands of drops or flakes that live on the graphics device alone. Each is a pixel in one of two textures; a step reads one texture
/// and fills the other.
/// </summary>
public sealed class WindParticleSystem : Component
{
    static readonly ShaderId amountId = "_Amount", interpolatorId = "_Interpolator",
        randomId = "_Random", deltaTimeId = "_DeltaTime", stepsId = "_Steps";

    /// <summary>How many steps ahead a frame can take while the particles get ready.</summary>
    const int stepsPerFrame = 50;

    /// <summary>Copies only the new particles into a texture and leaves all others as they are.</summary>
    static readonly Material alphaBlitMaterial = new Material(Shader.Named("copy"), "Spawned particles").Switch("_STAMP");

    /// <summary>A generator of the particles' own, so that their looks never change the game's chance.</summary>
    static readonly Chance chance = new(17);

    /// <summary>Whether the particles start as if it had been raining for a while.</summary>
    public bool randomizeStart = true;

    /// <summary>Length of a step in seconds while the particles get ready.</summary>
    public float timeStep = 0.1f;

    /// <summary>Size of the textures, one pixel for each particle. Taken to the nearest powers of two.</summary>
    public Vector2 texSize = new(64, 64);

    /// <summary>The pictures of the particles, in turn. All must be in one texture.</summary>
    public Sprite[] sprites = [];

    /// <summary>Whether some particles are mirrored, by chance.</summary>
    public bool flipX, flipY;

    /// <summary>The material that moves the particles. Each system takes a copy.</summary>
    public Material srcMoveMaterial = null!;

    public Material drawMaterial = null!;

    /// <summary>The share of the particles that is seen.</summary>
    [NotCloned] public float amount;

    readonly DrawList orders = new();
    readonly PropertyBlock propertyBlock = new();

    /// <summary>The mesh of all particles. It has so many vertices that a worker makes it while the particles get ready.</summary>
    Task<Mesh>? particleMesh;

    MeshRenderer renderer = null!;
    Material moveMaterial = null!;
    Texture? randomTex;
    Texture srcTex = null!;
    int spawnCount, appliedSpawnCount, stepsAhead;
    bool stepFromTexture0, isSpread;

    public RenderTexture texture0 { get; private set; } = null!;
    public RenderTexture texture1 { get; private set; } = null!;

    public int textureWidth => Maths.ClosestPowerOfTwo((int)texSize.X);
    public int textureHeight => Maths.ClosestPowerOfTwo((int)texSize.Y);
    public int particleCount => textureWidth * textureHeight;

    protected override void OnCreate() => Init();

    protected override void OnDestroy()
    {
        if (particleMesh is null) return;
        texture0.Release();
        texture1.Release();
    }

    public void Init()
    {
        if (particleMesh is not null) return;
        int width = textureWidth, height = textureHeight;
        particleMesh = Workers.Run(() => BuildMesh(width, height));
        texture0 = new(width, height, TargetFormat.RgbaHalf) { Name = "Particles 0", Filter = TextureFilter.Point };
        texture1 = new(width, height, TargetFormat.RgbaHalf) { Name = "Particles 1", Filter = TextureFilter.Point };
        srcTex = new(width, height) { Filter = TextureFilter.Point };
        var noiseTex = new Texture(width, height) { Filter = TextureFilter.Point };
        foreach (ref var pixel in noiseTex.Pixels.AsSpan())
        {
            var point = chance.InUnitSphere() + new Vector3(0.5f);
            pixel = new Colour(point.X, point.Y, point.Z, chance.Float());
        }

        renderer = Object.GetOrAdd<MeshRenderer>();
        renderer.Material = drawMaterial;
        propertyBlock.Set(ShaderId.mainTexId, sprites[0].Texture);
        propertyBlock.Set("_PosTex0", texture0);
        propertyBlock.Set("_PosTex1", texture1);
        renderer.SetProperties(propertyBlock);

        moveMaterial = srcMoveMaterial.Copy();
        moveMaterial.Set("_NoiseTex", noiseTex);
        if (randomizeStart) Prewarm(100, 7);
        else renderer.Mesh = particleMesh.Result;
    }

    /// <summary>Makes four corners in one spot for each particle. The shader finds the particle's place and spreads them.</summary>
    Mesh BuildMesh(int width, int height)
    {
        var mesh = new Mesh { Name = "Wind particles", Bounds = new(default, new(10)) };
        var looks = Array.ConvertAll(sprites, sprite => new SpriteBounds(sprite));
        var luck = new Chance(width);
        var vertices = mesh.AddVertices(width * height * 4);
        var triangles = mesh.AddIndices(width * height * 6);
        for (var i = 0; i < width * height; i++)
        {
            var look = looks[i % looks.Length];
            var texel = new Vector2(i % width / (float)width, i / width / (float)height);
            var mirror = (flipX && luck.Bool() ? 1 : 0) | (flipY && luck.Bool() ? 2 : 0);
            var first = i * 4;
            for (var corner = 0; corner < 4; corner++)
                vertices[first + corner] = new(default, default, look.GetUvCorner(corner ^ mirror))
                {
                    Uv1 = look.GetCorner(corner), Uv2 = texel,
                };
            ((ReadOnlySpan<int>)[first, first + 1, first + 2, first + 2, first + 1, first + 3]).CopyTo(triangles[(i * 6)..]);
        }
        return mesh;
    }

    /// <summary>Spreads the particles anywhere.</summary>
    public void Randomize()
    {
        if (randomTex is null)
        {
            randomTex = new(textureWidth, textureHeight) { Filter = TextureFilter.Point };
            foreach (ref var pixel in randomTex.Pixels.AsSpan()) pixel = new Colour(chance.Float(), chance.Float(), chance.Float());
        }
        orders.Reset();
        orders.Copy(randomTex, texture0).Copy(randomTex, texture1).Execute();
    }

    /// <summary>
    /// Moves the particles ahead by twice as many steps, each <paramref name="multiplier"/> times as long as usual. This takes some frames,
    /// in which they are not seen.
    /// </summary>
    public void Prewarm(int steps, float multiplier)
    {
        Init();
        isSpread = false;
        stepsAhead = 2 * steps;
        moveMaterial.Set(deltaTimeId, timeStep * multiplier);
        renderer.Enabled = false;
    }

    /// <summary>Whether all steps that <see cref="Prewarm"/> asked for are done.</summary>
    public bool isReady => stepsAhead == 0;

    protected override void OnUpdate()
    {
        if (!isReady) GetReady();
    }

    /// <summary>
    /// Does a frame's share of getting ready. First the particles are spread anywhere, then they move, there and back between the textures.
    /// </summary>
    public void GetReady()
    {
        if (!isSpread)
        {
            Randomize();
            isSpread = true;
            return;
        }
        var steps = Math.Min(stepsAhead, stepsPerFrame);
        stepsAhead -= steps;
        moveMaterial.Set(amountId, amount);
        moveMaterial.Set(stepsId, steps / 2f);
        orders.Reset();
        orders.Copy(texture0, texture1, moveMaterial).Copy(texture1, texture0, moveMaterial).Execute();
        moveMaterial.Set(stepsId, 1f);
        if (!isReady) return;
        renderer.Mesh = particleMesh!.Result;
        renderer.Enabled = true;
    }

    public void Step(float seconds)
    {
        if (!isReady) return;
        var (source, target) = stepFromTexture0 ? (texture0, texture1) : (texture1, texture0);
        ApplySpawns(source);
        moveMaterial.Set(amountId, amount);
        moveMaterial.Set(deltaTimeId, seconds);
        moveMaterial.Set(randomId, new Vector4(chance.Float(), chance.Float(), chance.Float(), chance.Float()));
        orders.Reset();
        orders.Copy(source, target, moveMaterial).Execute();
        stepFromTexture0 = !stepFromTexture0;
    }

    /// <summary>Draws the particles on their way between the last two steps: 0 is the older one.</summary>
    public void SetInterpolator(float t)
    {
        propertyBlock.Set(interpolatorId, (stepFromTexture0 ? 1 : 0) + t);
        renderer.SetProperties(propertyBlock);
    }

    /// <summary>Puts one particle to a place in the world with the next step.</summary>
    public void SpawnAt(Vector3 position)
    {
        var slot = spawnCount % particleCount;
        var place = Wind.currentWorld2Tex.TransformPoint(position);
        srcTex.Pixels[slot] = new Colour(place.X, place.Y, place.Z);
        foreach (ref var vertex in particleMesh!.Result.Vertices.Slice(slot * 4, 4))
            vertex.Uv3 = new((float)Time.SinceLevelLoad, chance.Float());
        spawnCount++;
    }

    void ApplySpawns(RenderTexture state)
    {
        if (appliedSpawnCount == spawnCount) return;
        srcTex.Changed();
        particleMesh!.Result.Changed();
        orders.Reset();
        orders.Copy(srcTex, state, alphaBlitMaterial).Execute();
        for (; appliedSpawnCount < spawnCount; appliedSpawnCount++) srcTex.Pixels[appliedSpawnCount % particleCount] = default;
    }
}
