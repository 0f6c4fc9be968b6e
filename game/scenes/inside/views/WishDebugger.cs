using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>
/// Tells over each squad what its people do, and draws a line from each of them to what he has in mind: an enemy, a house, or the place
/// where the player sends him.
/// </summary>
public sealed class WishDebugger : Component
{
    /// <summary>What a squad does, on a dark ground.</summary>
    sealed class Sign : Component
    {
        public Label words = null!;

        public static Sign Make()
        {
            var sign = new Sign { words = Lettering.Plain(Words.Plain(""), 28, Palette.paper, TextAlignment.MiddleCentre) };
            _ = new SceneObject("Sign", new RectTransform { SizeDelta = new(330, 44) })
            {
                sign, Panels.Badge(), new SceneObject("Words", Place.Between(16, 16)) { sign.words },
            };
            return sign;
        }
    }

    Rows<Sign> signs = null!;

    public static SceneObject Build()
    {
        var (view, place) = (new WishDebugger(), new SceneObject("Wishes", Place.All()));
        view.signs = new(place, Sign.Make);
        place.Add(view);
        return place;
    }

    protected override void OnUpdate()
    {
        var squads = NavigationMesh.Current is null ? [] : Squad.activeSquads;
        foreach (var squad in squads)
            foreach (var agent in squad.activeAgents)
                if (Goal(agent) is { } goal) DebugLines.Draw(agent.GetCentre(), goal, GizmoShapes.ColourOf(squad.faction));
        signs.Show(squads.Where(static squad => squad.activeAgents.Count > 0), static squad => squad.GetHashCode(), static (sign, squad) =>
        {
            var deeds = squad.activeAgents.GroupBy(Deed).OrderByDescending(static group => group.Count());
            sign.words.words = Words.Plain(string.Join(", ",
                deeds.Select(static group => $"{group.Count()} {group.Key}").Concat(Told(squad.rootState))
                    .Concat(squad.activeAgents.SelectMany(static agent => Told(agent.body.slideState)))));
            ((RectTransform)sign.Transform).StandOver(squad.bounds.Centre, new(0, 90));
        });
    }

    /// <summary>What the active states have to tell themselves, such as how long an ability still rests.</summary>
    static IEnumerable<string> Told(AgentState state) => !state.isActive ? []
        : state.debugInfo.Select(tell => $"{state.name.ToLowerInvariant()} {tell()}").Concat(state.Children.SelectMany(Told));

    /// <summary>The innermost of the states that shut each other out, or what leads the way if it is left to the soldier himself.</summary>
    static string Deed(Agent agent)
    {
        if (agent.brain.brainState.isActive) return agent.brain.currentOrder switch
        {
            EnglishPatherAgent => "do as told",
            Arsonist => "seek a house",
            KillAllEnemies => "seek people",
            Pirate => "sail",
            _ => "wait",
        };
        var state = agent.exclusives;
        while (state.Children.Find(static inner => inner.isActive) is { } inner) state = inner;
        return string.Join(' ', state.debugInfo.Select(static tell => tell()).Prepend(state.name.ToLowerInvariant()));
    }

    static Vector3? Goal(Agent agent) => agent.brain.currentOrder switch
    {
        _ when !agent.brain.brainState.isActive => agent.FlowTarget?.GetCentre(),
        Arsonist { patherSquad.targetHouse: { } house } => house.Transform.Position,
        _ => (agent.squad as EnglishSquad)?.patherSquad.target?.endPointPosition,
    };
}
