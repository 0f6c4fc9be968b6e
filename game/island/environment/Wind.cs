using Varnhold.Skerrywar.WorldEnvironment;

namespace Varnhold.Skerrywar;

/// <summary>How the air moves over an island: a velocity for each voxel, worked out at the first visit.</summary>
/// <remarks>Shaders find the wind as "_WindTex", which <c>wind.glsl</c> reads. The weather only makes it stronger or weaker.</remarks>
public sealed partial class Wind : IslandComponent, IIslandFirstEnter, IIslandEnter, IIslandLeave, IIslandDestroyEntered
{
    static readonly Colour still = new(0.5f, 0.5f, 0.5f, 0);

    /// <summary>The matrices between the world and the box of air around the island that the player came to last.</summary>
    public static Matrix4x4 currentTex2World { get; private set; } = Matrix4x4.Identity;
    public static Matrix4x4 currentWorld2Tex { get; private set; } = Matrix4x4.Identity;

    /// <summary>Size of the box of air, in voxels.</summary>
    public Vector3 gridSize { get; private set; }

    /// <summary>Where the first voxel lies.</summary>
    Vector3 origin;

    /// <summary>The matrix that takes the box of air, 0 to 1 along each side, to the world. Its inverse leads back.</summary>
    [NotCloned] public Matrix4x4 tex2World { get; set; }
    [NotCloned] public Matrix4x4 world2Tex { get; set; }

    /// <summary>The direction in which the wind blows when nothing is in its way.</summary>
    public Vector3 windDirection { get; private set; } = Vector3.UnitZ;

    public Fake3dTex windTexture { get; private set; } = null!;

    /// <summary>The velocity in each voxel, in the order of the voxels.</summary>
    Vector3[] velocityField = [];

    /// <summary>How much stronger the weather of a battle makes the wind, as a factor.</summary>
    public float speedFactor => WorldWind.HasInstance ? WorldWind.Instance.speedFactor : 1;

    Vector3 VelocityAt(int x, int y, int z) => velocityField[VectorUtility.FlatIndex(new(x, y, z), (Int3)gridSize)];

    /// <summary>The wind at a place in calm weather, blended from the voxels around it.</summary>
    public Vector3 SampleWind(Vector3 position)
    {
        if (velocityField.Length == 0) return Vector3.Zero;   // the wind is worked out at the first visit
        var at = position - origin;
        var share = at - at.Floor();
        var last = (Int3)gridSize - new Int3(1, 1, 1);
        int x = Math.Clamp((int)at.X, 0, last.x), y = Math.Clamp((int)at.Y, 0, last.y), z = Math.Clamp((int)at.Z, 0, last.z);
        int x1 = Math.Min(x + 1, last.x), y1 = Math.Min(y + 1, last.y), z1 = Math.Min(z + 1, last.z);
        var near = Maths.Lerp(Maths.Lerp(VelocityAt(x, y, z), VelocityAt(x1, y, z), share.X),
            Maths.Lerp(VelocityAt(x, y1, z), VelocityAt(x1, y1, z), share.X), share.Y);
        var far = Maths.Lerp(Maths.Lerp(VelocityAt(x, y, z1), VelocityAt(x1, y, z1), share.X),
            Maths.Lerp(VelocityAt(x, y1, z1), VelocityAt(x1, y1, z1), share.X), share.Y);
        return Maths.Lerp(near, far, share.Z);
    }

    public Vector3 GetWind(Vector3 position) => SampleWind(position) * speedFactor;

    /// <summary>The wind of the nearest voxel, for those who ask often.</summary>
    public Vector3 GetWindNearest(Vector3 position)
    {
        var at = Vector3.Clamp((position - origin).Round(), Vector3.Zero, gridSize - Vector3.One);
        return VelocityAt((int)at.X, (int)at.Y, (int)at.Z) * speedFactor;
    }

    void WriteVelocityField()
    {
        windTexture.Fill(Encode(windDirection));
        velocityField = new Vector3[nodeGrid.Length];
        for (var i = 0; i < nodeGrid.Length; i++)
        {
            var node = nodeGrid[i];
            velocityField[i] = node?.velocity ?? default;
            windTexture.SetColor(VectorUtility.UnflattenIndex(i, (Int3)gridSize), node is null ? still : Encode(node.velocity));
        }
        windTexture.Upload();
    }

    /// <summary>Writes a velocity as a colour. Speeds from −2 to 2 fit.</summary>
    static Colour Encode(Vector3 velocity)
    {
        var colour = velocity / 4 + new Vector3(0.5f);
        return new(colour.X, colour.Y, colour.Z);
    }

    public IEnumerator<GenInfo> OnIslandEnter(Island island)
    {
        windTexture.PublishGlobals("_WindTex", "_WindTexVolume", "");
        Shader.Globals.Set("_WindDir", windDirection);
        PublishMatrices();
        if (WorldWind.HasInstance) WorldWind.Instance.Reset();
        Enabled = true;
        yield return new("Wind");
    }

    public void PublishMatrices()
    {
        (currentTex2World, currentWorld2Tex) = (tex2World, world2Tex);
        Shader.Globals.Set("_Tex2World", currentTex2World);
        Shader.Globals.Set("_World2Tex", currentWorld2Tex);
    }

    public IEnumerator<GenInfo> OnIslandLeave(Island island)
    {
        Enabled = false;
        StopRoutines();
        yield return default;
    }

    public void OnIslandDestroyEntered(Island island) => windTexture.Release();
}
