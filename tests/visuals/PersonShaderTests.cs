namespace Tests.Visuals;

public sealed class PersonShaderTests : Engine.Drawing.DrawingTest
{
    readonly RenderTexture target = new(16, 8);

    [Fact]
    public void Black_clothes_leave_the_rest_of_a_soldier_as_it_is()
    {
        scene.Add(new("Camera") { new Camera { Orthographic = true, OrthographicSize = 4, Near = -50, Far = 50, Target = target } });
        var person = new Mesh { Bounds = new(default, new(50)) };
        person.AddQuad(Corner(-8, -4), Corner(-8, 4), Corner(8, 4), Corner(8, -4));
        var material = new Material(Shader.Named("figure"));
        material.Set("_MainTex", Texture.White);
        material.Set("_PartTex", new Texture(1, 1) { [0, 0] = new(0, 0, 0) });
        scene.Add(new("Soldier") { new MeshRenderer(person, material) });
        Frames();
        Assert.InRange(target.ReadBack()[8, 4].G, 60, 255);

        static Vertex Corner(float x, float y) => new(default) { Uv1 = new(x, y), Tangent = new(0, 1, 0, 0), Colour = new(0, 0, 0) };
    }

    [Fact]
    public void A_flag_out_at_sea_fades_into_the_fog()
    {
        scene.Add(new("Camera") { new Camera { Orthographic = true, OrthographicSize = 4, Near = -50, Far = 50, Target = target } });
        var cloth = new Mesh { Bounds = new(default, new(50)) };
        cloth.AddQuad(Corner(-8, -4), Corner(-8, 4), Corner(8, 4), Corner(8, -4));
        var material = new Material(Shader.Named("flag"));
        material.Set("_MainTex", new Texture(1, 1) { [0, 0] = new(200, 30, 30) });
        scene.Add(new("Flag") { new MeshRenderer(cloth, material) });
        Assert.True(Redness(fogFrom: -100) < 20);
        Assert.True(Redness(fogFrom: 100) > 60);

        int Redness(float fogFrom)
        {
            Shader.Globals.Set("_FogReach", new Vector4(fogFrom, fogFrom + 10, 0, 0));
            Frames();
            var seen = target.ReadBack()[8, 4];
            return seen.R - seen.G;
        }

        static Vertex Corner(float x, float y) => new(default) { Uv2 = new(x, y), Colour = new(200, 30, 30) };
    }
}
