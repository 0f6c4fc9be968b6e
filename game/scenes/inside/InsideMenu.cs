using Varnhold.Skerrywar.NavDebuggers;
using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>
/// A look inside, for developers: shows what the game knows, as answers to questions, and does what is typed in. F4 opens it over anything
/// if IS_DEBUG is 1.
/// </summary>
public sealed class InsideMenu : UIScreen
{
    const float width = 760, inset = 36, field = 88, row = 40, letters = 30, ring = 18;

    static readonly InputActionReference toggle = "ShowInside";

    /// <summary>The questions, and what draws the answers. Nobody else reads them, so they have no translations.</summary>
    readonly (string question, SceneObject view)[] views =
    [
        ("What is the game doing?", StateText.Build()),
        ("What has just happened?", OnScreenDebugMessageDisplay.Build()),
        ("Where can they walk?", View(new NavMeshDebugger())),
        ("What does the ground look like to them?", View(new GroundView())),
        ("How is the ground shared out?", View(new NavMeshDebugger { gizmoMode = NavMeshDebugger.GizmoMode.Weight })),
        ("Where do raiders go?", Flow(TriFlowDebugger.GizmoMode.Direction)),
        ("Whom do raiders go for?", View(new TriFlowDebugger { gizmoMode = TriFlowDebugger.GizmoMode.Tree })),
        ("How far have they to go?", Flow(TriFlowDebugger.GizmoMode.Distance)),
        ("Which way leads here?", View(new WayDebugger())),
        ("Where do ships come in?", View(new LandingDebugger())),
        ("Who is near whom?", View(new ProximityDebugger())),
        ("Where are the raiders?", Flow(TriFlowDebugger.GizmoMode.Distance, Faction.Side.Viking)),
        ("Who wants what?", WishDebugger.Build()),
        ("What is under the pointer?", View(new NavPosDebugger())),
        ("How do squads line up?", View(new FormationDebugger())),
        ("Where can ships land?", View(new BeachDebugger())),
        ("Where is the island solid?", View(new VoxelField())),
        ("Where does light get in?", View(new OpennessDebugger())),
        ("From which side does it come?", View(new OpennessDebugger { ofVoxels = true })),
        ("What is the map made of?", View(new CampaignGraphDebugger())),
    ];

    InputField input = null!;
    Rows<Line> list = null!;
    ScrollView window = null!;

    /// <summary>What the last command had to say. It stands in the list until something else is typed.</summary>
    string answer = "";

    /// <summary>A line of the list.</summary>
    sealed class Line : Component
    {
        public Label words = null!;
        [NotCloned] public Action? press;

        public static Line Make()
        {
            var line = new Line();
            var control = Controls.Line("Line", new(width - 2 * inset, row), default, () => line.press?.Invoke(), letters);
            line.words = control.GetBelow<Label>(inactive: true)!;
            control.Add(line);
            return line;
        }
    }

    static SceneObject View(Component component) => new(component.GetType().Name, Place.All()) { component };

    static SceneObject Flow(TriFlowDebugger.GizmoMode mode, Faction.Side side = Faction.Side.English) =>
        View(new TriFlowDebugger { gizmoMode = mode, side = side, colorMode = TriFlowDebugger.ColorMode.FactionColors });

    public static SceneObject Build()
    {
        var menu = new InsideMenu { _wantsBackButton = false };
        var lines = Panels.ScrollList(
            Place.At(inset - ring, inset + field + 16 - ring, width - 2 * (inset - ring), menu.views.Length * row + 2 * ring));
        lines.Child("Rows")!.Get<ColumnLayout>()!.Padding = Border.All(ring);    // the ring of the focus goes around the lines
        (menu.list, menu.window) = (new(lines.Child("Rows")!, Line.Make), lines.Get<ScrollView>()!);
        var line = Controls.Field("Input", Place.At(inset, inset, width - 2 * inset, field), Words.Plain("Type a command"));
        menu.input = line.GetBelow<InputField>(inactive: true)!;
        menu.input.Changed += _ => menu.Ask("");
        menu.input.Shortcuts = menu.Answer;
        var screen = Screens.Open("Inside", Place.Band(), menu, new SceneObject("Panel",
            Place.At(48, 120, width, 2 * inset + field + 16 + menu.views.Length * row)) { Panels.Sheet(Panels.largeRadius), lines, line });
        var answers = new SceneObject("Answers", Place.All());
        foreach (var (_, view) in menu.views)
        {
            view.Active = false;
            answers.Add(view);
        }
        var listening = new MonoEvents();    // also while the menu is closed
        listening.onFrame.Bind(menu, static menu => menu.FollowKey());
        return new("Inside view", Place.All()) { listening, new Screenshotter(), answers, screen };
    }

    public override void OpenMenu()
    {
        base.OpenMenu();
        input.Value = "";
        Ask("");
        input.Focus();
    }

    public override void CloseMenu()
    {
        base.CloseMenu();
        input.Leave();    // at once, though the menu takes a while to fade
    }

    /// <summary>Lists what could be meant.</summary>
    void Ask(string answer)
    {
        this.answer = answer;
        SetFocus(null);
        Refresh();
        window.VerticalPosition = 1;
    }

    void Refresh()
    {
        var questions = views.Where(entry => ConsoleArgumentHandler.Goes(entry.question, input.Value))
            .Select(entry => (entry.question, isOn: entry.view.Active, press: (Action)(() => Show(entry.view, !entry.view.Active))));
        var commands = input.Value == "" ? [] : DebugConsole.Suggest(input.Value).Select(line => (line, false, (Action)(() => Do(line))));
        var told = answer.Split('\n').Select(static line => (line, false, (Action)(static () => { })));
        var number = 0;
        list.Show(answer == "" ? commands.Concat(questions).Take(views.Length) : told, _ => number++, static (line, entry) =>
        {
            line.words.words = Words.Plain(entry.Item1);
            line.press = entry.Item3;
            line.Get<UIClickable>()!.selected = entry.Item2;
        });
    }

    void Show(SceneObject view, bool on)
    {
        view.Active = on;
        DebugLines.Visible = Array.Exists(views, static entry => entry.view.Active);
        Refresh();
    }

    /// <summary>Runs a command, or leaves it to be finished if it needs a word more.</summary>
    void Do(string line)
    {
        var isWhole = DebugConsole.IsWhole(line);
        input.Value = isWhole ? line : line + " ";
        input.Focus();
        if (isWhole) Ask(DebugConsole.Run(line));
        else input.Select(input.Value.Length, input.Value.Length);
    }

    /// <summary>Keys that move on the list while somebody types.</summary>
    bool Answer(Keystroke stroke)
    {
        switch (stroke.Key)
        {
            case Key.Up: Navigate(Vector2.UnitY); break;
            case Key.Down: Navigate(-Vector2.UnitY); break;
            case Key.Enter or Key.KeypadEnter when focus is null && DebugConsole.IsMeant(input.Value): Do(input.Value); break;
            case Key.Enter or Key.KeypadEnter: (focus ?? GetFirstNavigable())?.Click(); break;
            case Key.F4 or Key.Escape: CloseMenu(); break;
            default: return false;
        }
        return true;
    }

    void FollowKey()
    {
        if (!InputPlayer.Get(0)[toggle.id].Pressed) return;
        if (isOpen) CloseMenu();
        else if (GameLauncher.isDebug) OpenMenu();
    }
}
