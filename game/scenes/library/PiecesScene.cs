using Varnhold.Skerrywar.UI;

namespace Varnhold;

/// <summary>
/// All pieces that islands are made of, each set in a row of its own: <c>./play pieces</c>. W, A, S and D move along, R and F nearer and
/// farther. Lines lead to the sets that only some islands have.
/// </summary>
static class PiecesScene
{
    /// <summary>How far one sees without any fog.</summary>
    const float clearAir = 5000;

    /// <summary>Degrees by which the camera looks down, towards which the names of the sets lean.</summary>
    const float pitch = 40;

    static readonly Material material = new(Shader.Named("lit"), "Pieces");

    public static SceneObject Build()
    {
        InputMaps.Define();
        Daylight.Shine(SceneSettings.springMorning);
        Shader.Globals.Set("_FogReach", new Vector4(clearAir, 2 * clearAir, 0, 0));
        var library = ModuleLibrary.Build();
        var sets = library.setsRoot.Object;
        sets.Active = true;
        foreach (var set in library.moduleSets) Show(set);
        var some = new RuleSetBehaviour
        {
            ruleSet = new()
            {
                ruleSettings = [.. library.moduleSets.Where(static set => !set.enabledByDefault)
                    .Select(static set => new RuleSet.RuleSettings { moduleSet = set, overrideMode = ModuleSet.DefaultState.Enabled })],
            },
        };
        var rule = new SceneObject("Not on all islands") { some };
        rule.Transform.LocalPosition = some.ruleSet.ruleSettings[0].moduleSet.Transform.LocalPosition + new Vector3(-7, 1, 4);
        DebugLines.Visible = true;
        return new("Pieces") { sets, rule, Eye(rule.Transform.LocalPosition) };
    }

    /// <summary>Draws the pieces of a set as they are, before any island has merged and painted them.</summary>
    static void Show(ModuleSet set)
    {
        foreach (var module in set.modules)
            foreach (var part in module.meshes)
                if (part.Material == IslandMaterials.land) (part.Material, part.Enabled) = (material, true);
        var name = new SceneObject("Name", new RectTransform { SizeDelta = new(600, 80), LocalScale = new(0.014f) })
        {
            new Canvas { InWorld = true }, Lettering.Name(Words.Plain(set.cachedName)),
        };
        name.Transform.LocalPosition = new(1.5f, 0, -1.8f);
        name.Transform.LocalEuler = new(pitch, 0, 0);
        set.Object.Add(name);
    }

    static SceneObject Eye(Vector3 place)
    {
        var eye = new SceneObject("Camera")
        {
            new Camera { IsMain = true, Orthographic = true, OrthographicSize = 7, Near = -200, Far = 400, Background = Palette.sea },
            new Walk(),
        };
        eye.Transform.LocalPosition = place + new Vector3(9, 0, 22);
        eye.Transform.LocalEuler = new(pitch, 0, 0);
        return eye;
    }

    /// <summary>Moves the view over the rows.</summary>
    sealed class Walk : Component
    {
        static readonly InputActionReference along = "CameraYaw", across = "CameraPanVertical", nearer = "CameraZoomDigital";

        protected override void OnUpdate()
        {
            const float speed = 1.5f;
            var (player, camera) = (InputPlayer.Get(0), Get<Camera>()!);
            camera.OrthographicSize = Math.Clamp(camera.OrthographicSize * (1 - player[nearer].Value * Time.Delta), 2, 60);
            var step = speed * camera.OrthographicSize * Time.Delta;
            Transform.Position += new Vector3(-player[along].Value, 0, player[across].Value) * step;
        }
    }
}
