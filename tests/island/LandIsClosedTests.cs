using Tests.Engine.Drawing;
using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class LandIsClosedTests : DrawingTest
{
    const int width = 1600, height = 1200;

    /// <summary>Before a loud background, every slit between two pieces of land catches the eye as a small spot.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(12)]
    public void No_light_shines_through_an_island(int seed)
    {
        const int largestSlit = 150;
        Screen.SetSize(width, height);
        Daylight.Shine(SceneSettings.springMorning);
        IslandMaterials.land.Set("_FogReach", new Vector2(200, 300));
        var built = new BuiltIsland(scene, new(8, 3, 8), seed, new MeshMerger(), new LandBaker());
        built.Enter();
        foreach (var house in built.island.Object.AllBelow<House>()) house.Object.Active = false;    // between them one does see the sea
        // There is no sea here, so what lies below it has to be drawn, too
        foreach (var land in built.island.Object.AllBelow<MeshRenderer>())
            if (land.Mesh?.Parts?.Length > land.Materials.Length) land.Materials = [.. land.Materials, IslandMaterials.land];
        var camera = new Camera { Orthographic = true, OrthographicSize = 4.2f, Near = -100, Far = 100, Background = Colour.Hex("ff00ff") };
        scene.Add(new SceneObject("Camera") { camera });
        for (var yaw = 35; yaw < 360; yaw += 90)
        {
            camera.Transform.SetPose(new(0, 0.8f, 0), Maths.Euler(30, yaw, 0));
            Frames(2);
            var picture = Screen.Capture();
            var spots = Spots(picture.Pixels)
                .Where(spot => spot.size <= largestSlit && !IsSea(camera.ScreenRay(new(spot.x, spot.y)), built.island.voxelSpace))
                .ToArray();
            if (spots.Length > 0) Artifacts.Save(picture, $"slits-{seed}-{yaw}");
            Assert.Empty(spots);
        }
    }

    /// <summary>Between rocks in the water one does see the sea.</summary>
    static bool IsSea(Ray sight, VoxelSpace space)
    {
        var onWater = sight.Origin + sight.Direction * ((WorldConstants.waterLevel - sight.Origin.Y) / sight.Direction.Y);
        return space.GetFillLinear(onWater with { Y = 0 }) < 0.5f;
    }

    /// <summary>Connected places where the background is seen, with the number of their pixels.</summary>
    static IEnumerable<(int x, int y, int size)> Spots(Colour32[] pixels)
    {
        var isOpen = Array.ConvertAll(pixels, static pixel => pixel is { R: > 240, G: < 15, B: > 240 });
        var next = new Stack<int>();
        for (var start = 0; start < isOpen.Length; start++)
        {
            var size = 0;
            Visit(start % width, start / width);
            for (; next.TryPop(out var at); size++)
                for (var i = 0; i < 9; i++) Visit(at % width + i % 3 - 1, at / width + i / 3 - 1);
            if (size > 0) yield return (start % width, start / width, size);
        }

        void Visit(int x, int y)
        {
            if ((uint)x >= width || (uint)y >= height || !isOpen[y * width + x]) return;
            isOpen[y * width + x] = false;
            next.Push(y * width + x);
        }
    }
}
