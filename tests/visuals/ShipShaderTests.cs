namespace Tests.Visuals;

public sealed class ShipShaderTests : Engine.Drawing.DrawingTest
{
    const string blood = "_BLOOD_ON";

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Decks_turn_red_only_for_players_who_want_to_see_blood(bool isWanted)
    {
        var target = new RenderTexture(16, 8);
        scene.Add(new("Camera") { new Camera { Orthographic = true, OrthographicSize = 4, Near = -50, Far = 50, Target = target } });
        var deck = new Mesh();
        deck.AddQuad(Corner(-8, -4), Corner(-8, 4), Corner(8, 4), Corner(8, -4));
        scene.Add(new("Deck") { new MeshRenderer(deck, new Material(Shader.Named("ship"))) });
        var usual = Shader.Globals.IsOn(blood);
        Shader.Globals.Switch(blood, isWanted);
        Frames();
        Shader.Globals.Switch(blood, usual);
        var seen = target.ReadBack()[8, 4];
        Assert.Equal(isWanted, seen.R > 1.5f * seen.G);

        static Vertex Corner(float x, float y) =>
            new(new(x, y, 0), -Vector3.UnitZ, default, new(255, 0, 0)) { Uv2 = new(0.5f), Uv3 = new(0.5f) };
    }
}
