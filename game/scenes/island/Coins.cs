using Varnhold.Skerrywar.CoinDispensing;

namespace Varnhold.Skerrywar;

/// <summary>Coins in the world, as templates: those that raiders drop, and those that saved houses give.</summary>
static class Coins
{
    const string appear = "Appear", hover = "Hover", disappear = "Disappear";

    /// <summary>A coin pops up, turns slowly, and shrinks again.</summary>
    static readonly AnimatorPlan plan = new()
    {
        new AnimatorLayer
        {
            new AnimatorState(appear, Grow(0.3f, (0, 0.2f), (0.12f, 1.35f), (0.22f, 0.92f), (0.3f, 1))),
            new AnimatorState(hover, new Clip(1.8f, loops: true)
                .Move((Transform t) => t.LocalScale.X, Curve.Linear((0, 1), (0.15f, 0.87f), (0.3f, 0.5f), (0.45f, 0.12f),
                    (0.6f, 0.5f), (0.75f, 0.87f), (0.9f, 1), (1.8f, 1)), "Coin")),
            new AnimatorState(disappear, Grow(0.25f, (0, 1), (0.08f, 1.3f), (0.25f, 0))),
            { appear, hover, When.Ended },
        },
        new AnimatorLayer
        {
            new AnimatorState("Gold", Redden(0)),
            new AnimatorState("Glow", Redden(0.6f)),
            { "Gold", "Glow", When.On("Red"), 0.1f },
            { "Glow", "Gold", When.Off("Red"), 0.2f },
        },
    };

    static Clip Grow(float seconds, params (float, float)[] size) => new Clip(seconds)
        .Move((Transform t) => t.LocalScale.X, Curve.Soft(size), "Coin").Move((Transform t) => t.LocalScale.Y, Curve.Soft(size), "Coin");

    /// <summary>Reddens a coin as a soldier who was hurt.</summary>
    static Clip Redden(float amount) =>
        new Clip(1, loops: true).Move((SpriteRenderer s) => s.Colour.B, Curve.Linear((0, amount), (1, amount)), "Coin");

    /// <summary>What an island gives that was saved, seen over its houses and stones.</summary>
    public static DispensedCoin Given(string picture)
    {
        var coin = new DispensedCoin();
        _ = new SceneObject("Coin given")
        {
            coin, new Animator(plan) { InRealTime = true }, new Billboard(), Picture(new UpdatingBatchedSprite(), picture),
        };
        return coin;
    }

    /// <summary>A coin on the ground, where a raider has fallen.</summary>
    public static EnemyGoldPoolItem Dropped()
    {
        const float size = 0.36f;    // small enough not to hide the fight that goes on there
        const float aboveTheTurf = 0.12f;    // where the solid land ends on which coins come to rest
        var (coin, picture) = (new EnemyGoldPoolItem(), Picture(new BatchedSprite()));
        (picture.Transform.LocalScale, picture.Transform.LocalPosition) = (new(size), new(0, -aboveTheTurf, 0));
        _ = new SceneObject("Coin dropped", GameLayers.debris.number)
        {
            coin, new RigidBody { Mass = 0.15f, AngularSpeedLimit = 0, Interpolate = true },    // turning, it would roll into the sea
            new SphereCollider { Radius = 0.05f }, new Billboard(), picture,
        };
        return coin;
    }

    static SceneObject Picture(BatchedSprite sprite, string picture = "gold-coin") => new("Coin") { Missiles.Drawn(picture), sprite };
}
