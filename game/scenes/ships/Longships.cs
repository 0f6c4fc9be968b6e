namespace Varnhold.Skerrywar;

/// <summary>The ships that raiders come on, as templates.</summary>
static class Longships
{
    const string keel = "Afloat/Keel", oars = keel + "/Oars", sail = keel + "/Sail", sheets = keel + "/Sheets";

    /// <summary>Share of a hull's half length that lies in the water while the bow is on the sand.</summary>
    const float bowAshore = 0.86f;

    /// <summary>Share of its height and of its depth that a rolled-up sail keeps.</summary>
    const float furled = 0.16f, rolled = 0.3f;

    /// <summary>
    /// The yard of a ship on the beach is turned along the keel, by so many degrees, and let down to this height over the water, above the
    /// heads of the crew. Up there it would lie over those who fight before the bow.
    /// </summary>
    const float alongKeel = 84, letDown = 0.45f;

    static readonly Material ship = new(Shader.Named("ship"), "Ship"), wake = new(Shader.Named("wake"), "Wake");

    /// <param name="yard">Height of the yard under sail.</param>
    static AnimatorPlan Plan(float yard) => new()
    {
        new AnimatorLayer
        {
            new AnimatorState("Sailing", Rocking(isSet: true, yard)),
            new AnimatorState("Landing", Landing(yard)),
            new AnimatorState("Launching", Launching()),
            new AnimatorState("Leaving", Rocking(isSet: false, letDown)),
            { "Sailing", "Landing", When.Triggered("Land") },
            { "Landing", "Launching", When.Triggered("Launch") },
            { "Launching", "Leaving", When.Ended },
        },
    };

    /// <summary>All ships, from the smallest to the largest.</summary>
    public static readonly Longship[] all = [Build(0.25f, 0.45f), Build(0.3f, 0.7f), Build(0.4f, 1)];

    public static IEnumerable<Longship> For(IEnumerable<int> men) =>
        men.Select(static crew => all[Array.IndexOf(Proto.IslandLine.crews, crew)]);

    /// <param name="halfWidth">Half the width of the deck; its length is given in the same way.</param>
    static Longship Build(float halfWidth, float halfLength)
    {
        var shape = new LongshipShape(halfWidth, halfLength);
        MeshRenderer deckShape = new() { Mesh = shape.Deck(), Enabled = false }, floor = new(shape.Floor(), ship);
        var longship = new Longship { deckMeshFilter = deckShape, deckNavigationMesh = new(), impactEffect = FightEffects.surf };
        var middle = new Vector3(0, 0, -bowAshore * shape.half);

        var deck = new SceneObject("Deck", GameLayers.longshipModules.number)
        {
            longship.deckNavigationMesh, deckShape, new CorpseManager(), new SpriteStamperRoot(), new MeshPainter { meshFilter = floor },
            new BoxCollider { Size = new(2 * halfWidth, 0.1f, 2 * halfLength), Centre = new(0, -0.05f + NavigationMesh.VertexDrop, 0) },
        };
        deck.Transform.LocalPosition = new(0, LongshipShape.deckHeight - NavigationMesh.VertexDrop, 0);
        var cloth = Part("Sail", new MeshRenderer(shape.Sail(), ship));
        cloth.Add(new ExtraRenderers { keywords = "_BACK_ON" });
        cloth.Transform.LocalPosition = shape.yard;
        var rowers = Part("Oars", new MeshRenderer(shape.Oars(), ship));
        rowers.Add(new Oars());
        var afloat = new SceneObject("Afloat")
        {
            new SceneObject("Keel")
            {
                Part("Hull", new MeshRenderer(shape.Hull(), ship)), Part("Floor", floor), rowers, cloth,
                Part("Sheets", new MeshRenderer(shape.Sheets(), ship)), deck,
            },
            new SceneObject("Foam", GameLayers.background.number) { new MeshRenderer(shape.Foam(), ship) },
        };
        afloat.Transform.LocalPosition = middle with { Y = WorldConstants.waterLevel };
        var trail = new SceneObject("Wake", GameLayers.background.number)
        {
            new Wake { width = shape.beam * 0.5f }, new MeshRenderer { Material = wake },
        };
        trail.Transform.LocalPosition = middle;
        var sign = BoardingSign.Build();
        sign.Transform.LocalPosition = middle;
        _ = new SceneObject($"Longship {halfLength}", GameLayers.longships.number)
        {
            longship, new Animator(Plan(shape.yard.Y)), new Homecoming(),
            new SquadEvacuationLocation { ship = longship, uiAnimator = sign.Get<Animator>() },
            new CapsuleCollider { Radius = shape.beam, Height = 2 * shape.half, Lying = true, Centre = middle },
            afloat, trail, sign,
        };
        return longship;
    }

    static SceneObject Part(string name, MeshRenderer renderer) => new(name, GameLayers.longships.number) { renderer };

    /// <param name="isSet">Whether the sail is set.</param>
    static Clip Rocking(bool isSet, float yard) => new Clip(6, loops: true)
        .Move((Transform t) => t.LocalEuler.X, Curve.Soft((0, -1.2f), (1.5f, 1.2f), (3, -0.8f), (4.4f, 1), (6, -1.2f)), keel)
        .Move((Transform t) => t.LocalEuler.Z, Curve.Soft((0, 0), (1, 2.6f), (3, -2.2f), (5, 1.8f), (6, 0)), keel)
        .Move((Transform t) => t.LocalPosition.Y, Curve.Soft((0, 0), (0.8f, 0.008f), (2.2f, -0.006f), (3.8f, 0.01f), (6, 0)), keel)
        .Move((Transform t) => t.LocalScale.Y, Curve.Linear((0, isSet ? 1 : furled)), sail)
        .Move((Transform t) => t.LocalScale.Z, Curve.Linear((0, isSet ? 1 : rolled)), sail)
        .Move((Transform t) => t.LocalEuler.Y, Curve.Linear((0, isSet ? 0 : alongKeel)), sail)
        .Move((Transform t) => t.LocalPosition.Y, Curve.Linear((0, yard)), sail)
        .Move((Oars o) => o.raised, Curve.Linear((0, 0)), oars)
        .Switch((Transform t) => t.Object.Active, [(0, isSet)], sheets);

    /// <summary>
    /// The bow runs up the sand with a jolt, and sinks back a little. The sail is rolled up at once, since it would hide the fight.
    /// </summary>
    static Clip Landing(float yard) => new Clip(1.2f)
        .Move((Transform t) => t.LocalEuler.X, Curve.Soft((0, 0), (0.15f, -8), (0.5f, -3)), keel)
        .Move((Transform t) => t.LocalEuler.Z, Curve.Soft((0, 0), (0.1f, 3), (0.3f, -2), (0.5f, 0)), keel)
        .Move((Transform t) => t.LocalPosition.Y, Curve.Soft((0, 0), (0.15f, 0.05f), (0.5f, 0.02f)), keel)
        .Move((Oars o) => o.raised, Curve.Soft((0, 0), (0.4f, 1)), oars)
        .Move((Transform t) => t.LocalScale.Y, Curve.Soft((0, 1), (0.15f, 1), (1, furled)), sail)
        .Move((Transform t) => t.LocalScale.Z, Curve.Soft((0, 1), (0.15f, 1), (1, rolled)), sail)
        .Move((Transform t) => t.LocalEuler.Y, Curve.Soft((0, 0), (0.15f, 0), (1, alongKeel)), sail)
        .Move((Transform t) => t.LocalPosition.Y, Curve.Soft((0, yard), (0.3f, yard), (1.1f, letDown)), sail)
        .Switch((Transform t) => t.Object.Active, [(0, true), (0.15f, false)], sheets)
        .Call(0.04f, nameof(Longship.Explode)).Call(0.4f, nameof(Longship.LandAnimComplete));

    static Clip Launching() => new Clip(1.4f)
        .Move((Transform t) => t.LocalEuler.X, Curve.Soft((0, -3), (0.6f, -1), (1.4f, -1.2f)), keel)
        .Move((Transform t) => t.LocalPosition.Y, Curve.Soft((0, 0.02f), (0.6f, 0)), keel)
        .Move((Transform t) => t.LocalScale.Y, Curve.Linear((0, furled)), sail)
        .Move((Transform t) => t.LocalScale.Z, Curve.Linear((0, rolled)), sail)
        .Move((Transform t) => t.LocalEuler.Y, Curve.Linear((0, alongKeel)), sail)
        .Move((Transform t) => t.LocalPosition.Y, Curve.Linear((0, letDown)), sail)
        .Switch((Transform t) => t.Object.Active, [(0, false)], sheets)
        .Switch((Transform t) => t.Object.Active, [(0, true)], "Wake")
        .Move((Oars o) => o.raised, Curve.Soft((0.4f, 1), (1.2f, 0)), oars)
        .Call(1, nameof(Longship.LaunchAnimComplete));
}
