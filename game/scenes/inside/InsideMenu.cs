using Varnhold.Skerrywar.NavDebuggers;
using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>For developers: shows what the game knows, as answers to questions. F4 opens it over anything if IS_DEBUG is 1.</summary>
public sealed class InsideMenu : GeneratedMenu
{
    const float rowStep = 140, inset = Panels.largeInset;

    static readonly InputActionReference toggle = "ShowInside";

    /// <summary>The questions, which nobody else reads and so have no translations, and what draws the answers.</summary>
    readonly (string question, Component view)[] views =
    [
        ("Where can one walk?", new NavMeshDebugger()),
        ("Where do raiders go?", new TriFlowDebugger { side = Faction.Side.English, gizmoMode = TriFlowDebugger.GizmoMode.Direction }),
        ("How far have they to go?", new TriFlowDebugger { side = Faction.Side.English }),
        ("Where are the raiders?", new TriFlowDebugger { side = Faction.Side.Viking }),
    ];

    public static SceneObject Build()
    {
        var menu = new InsideMenu { _wantsBackButton = false };
        menu.widgetParent = Place.At(inset, inset, Widgets.row.X, menu.views.Length * rowStep);
        var screen = Screens.Open("Inside", Place.Band(), menu,
            new SceneObject("Panel", Place.At(48, 200, Widgets.row.X + 2 * inset, menu.views.Length * rowStep + 2 * inset))
            {
                Panels.Sheet(Panels.largeRadius),
                new SceneObject("Rows", menu.widgetParent) { new ColumnLayout { Spacing = rowStep - Widgets.row.Y } },
            });
        var answers = new SceneObject("Answers", Place.All());
        foreach (var (question, view) in menu.views) answers.Add(new SceneObject(question, Place.All()) { view });
        foreach (var answer in answers.Children) answer.Active = false;
        return new("Inside view", Place.All()) { new Opener { menu = menu }, answers, screen };
    }

    protected override void BuildWidgets()
    {
        base.BuildWidgets();
        foreach (var (question, view) in views) AddBoolWidget(Words.Plain(question), () => view.Object.Active, on =>
        {
            view.Object.Active = on;
            DebugLines.Visible = views.Any(static other => other.view.Object.Active);
            return true;
        });
    }

    /// <summary>Listens for the key, also while the menu is closed.</summary>
    sealed class Opener : Component
    {
        public InsideMenu menu = null!;

        protected override void OnUpdate()
        {
            if (!InputPlayer.Get(0)[toggle.id].Pressed) return;
            if (menu.isOpen) menu.CloseMenu();
            else if (ConfigReader.Instance.GetValue(ClientConstants.SETTING, ClientConstants.IS_DEBUG) == "1") menu.OpenMenu();
        }
    }
}
