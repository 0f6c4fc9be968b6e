namespace Varnhold.Skerrywar;

/// <summary>Throws burnt planks about where a house comes down.</summary>
sealed class Wreckage : Component, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    const int planksPerHouse = 7;

    static readonly SceneObject plank = Plank();

    public void OnSetup(Island island) => island.village.onHouseDone += Scatter;

    public void OnWipe(Island island) => island.village.onHouseDone -= Scatter;

    void Scatter(House house)
    {
        var (ruin, chance) = (house.worldBounds, Chance.Main);
        for (var i = 0; i < planksPerHouse; i++)
        {
            var (aside, piece) = (chance.OnUnitCircle(), plank.Clone());
            piece.Transform.SetPose(ruin.Centre + new Vector3(aside.X * ruin.HalfSize.X, ruin.HalfSize.Y, aside.Y * ruin.HalfSize.Z), Maths.LookRotation(chance.OnUnitSphere()));
            house.navPos.island!.runContainer!.Object.Add(piece);
            var body = piece.Get<RigidBody>()!;
            (body.Velocity, body.AngularVelocity) = (new(aside.X * chance.Float(0.6f, 1.6f), chance.Float(1.5f, 3), aside.Y * chance.Float(0.6f, 1.6f)), chance.InUnitSphere() * 12);
        }
    }

    static SceneObject Plank()
    {
        var picture = new SceneObject("Picture") { new SpriteRenderer(Pictures.Named("plank")) { Material = Figures.figure, Colour = Figures.unhurt }, new BatchedSprite() };
        picture.Transform.LocalEuler = new(90, 0, 0);
        return new("Plank", GameLayers.debris.number)
        {
            new Debris(), new RigidBody { Mass = 0.5f, AngularSpeedLimit = 12, Interpolate = true }, new BoxCollider { Size = new(0.04f, 0.04f, 0.22f) }, picture,
        };
    }
}
