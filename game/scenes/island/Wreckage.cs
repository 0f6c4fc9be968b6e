using SpriteComposing;

namespace Varnhold.Skerrywar;

/// <summary>Throws burnt planks and beams about where a house comes down.</summary>
sealed class Wreckage : Component, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    const int planksPerHouse = 7;

    /// <summary>The fastest that a plank turns, in radians a second.</summary>
    const float fastestSpin = 12;

    public static readonly SceneObject plank = Plank();

    public void OnSetup(Island island) => island.village.onHouseDone += Scatter;

    public void OnWipe(Island island) => island.village.onHouseDone -= Scatter;

    void Scatter(House house)
    {
        var (ruin, chance) = (house.worldBounds, Chance.Main);
        for (var i = 0; i < planksPerHouse; i++)
        {
            var (aside, piece) = (chance.OnUnitCircle(), plank.Clone());
            var place = new Vector3(aside.X * ruin.HalfSize.X, ruin.HalfSize.Y, aside.Y * ruin.HalfSize.Z);
            piece.Transform.SetPose(ruin.Centre + place, Maths.LookRotation(chance.OnUnitSphere()));
            house.navPos.island!.runContainer!.Object.Add(piece);
            var body = piece.Get<RigidBody>()!;
            body.Velocity = new Vector3(aside.X, 0, aside.Y) * chance.Float(0.6f, 1.6f) + Vector3.UnitY * chance.Float(1.5f, 3);
            body.AngularVelocity = chance.InUnitSphere() * fastestSpin;
        }
    }

    static SceneObject Plank()
    {
        var picture = new SceneObject("Picture")
        {
            new SpriteRandomizer
            {
                sprites = [Pictures.Named("plank"), Pictures.Named("plank-split"), Pictures.Named("beam")], minScale = 0.8f,
            },
            Missiles.Drawn("plank"), new BatchedSprite(),
        };
        picture.Transform.LocalEuler = new(90, 0, 0);    // along the collider
        return new("Plank", GameLayers.debris.number)
        {
            new Debris(), new RigidBody { Mass = 0.5f, AngularSpeedLimit = fastestSpin, Interpolate = true },
            new BoxCollider { Size = new(0.04f, 0.04f, 0.22f) }, picture,
        };
    }
}
