using System.Globalization;
using Varnhold.Skerrywar.Chapter.Triangulation;
using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>
/// Colours the islands of a voyage by what its map was made of, and shows the places that have become no islands. The voyage's seed makes
/// the map anew for it.
/// </summary>
public sealed class CampaignGraphDebugger : Component
{
    const float letters = 30;

    public static GraphNodeProperty gizmoType { get; set; }

    readonly List<(GraphNode node, SceneObject disc)> discs = [];
    (int seed, GraphNodeProperty property)? shown;

    protected override void OnDisable() => Clear();

    void Clear()
    {
        foreach (var (_, disc) in discs) disc.Destroy();
        discs.Clear();
        shown = null;
    }

    protected override void OnUpdate()
    {
        if (!Stack.Instance.campaignState.IsActive
            || CampaignManager.Instance.GetCampaign() is not { save: { isVoyage: true } save } campaign)
        {
            Clear();
            return;
        }
        if (shown != (save.seed, gizmoType))
        {
            Clear();
            shown = (save.seed, gizmoType);
            var graph = Remake(save);
            foreach (var node in graph.unchosen.Concat(graph.nodes)) discs.Add((node, Disc(node)));
        }
        campaign.GetBelow<CampaignBackground>()?.DrawGizmos();
        if (Camera.Main is { } camera)
            foreach (var (node, disc) in discs) Place(node, (RectTransform)disc.Transform, camera);
    }

    CampaignGraph Remake(CampaignSave save)
    {
        var (graph, fresh) = (new CampaignGraph(), new CampaignSave { seed = save.seed, prefs = save.prefs, crew = CrewMember.Muster() });
        var campaign = VoyageMap.Build(fresh);
        Object.Scene!.Add(campaign.Object);
        for (var steps = CampaignCreation.Run(campaign, graph); steps.MoveNext();) { }
        campaign.Object.Destroy();
        return graph;
    }

    SceneObject Disc(GraphNode node)
    {
        var colour = node.GizmoColor(gizmoType);
        var disc = new SceneObject("Place", new RectTransform())
        {
            new RoundedBox { Radius = RoundedBox.Round, Colour = colour.WithAlpha(colour.A * 0.75f), CatchesPointer = false },
        };
        if (node.state == NodeState.Chosen)
            disc.Add(new SceneObject("Value", new RectTransform { SizeDelta = new(240, 44) })
            {
                Lettering.Plain(Words.Plain(ValueOf(node)), letters, alignment: TextAlignment.MiddleCentre),
            });
        Object.Add(disc);
        return disc;
    }

    static string ValueOf(GraphNode node) => gizmoType switch
    {
        GraphNodeProperty.Type => $"{node.role}",
        GraphNodeProperty.Reward => $"{node.content}",
        GraphNodeProperty.Difficulty => node.relativeDifficulty.ToString("F2", CultureInfo.InvariantCulture),
        GraphNodeProperty.StepsFromStart => $"{node.stepsFromStart}",
        GraphNodeProperty.StepsFromEnd => $"{node.stepsFromEnd}",
        GraphNodeProperty.TotalSteps => $"{node.totalSteps}",
        GraphNodeProperty.Chokepointness => $"{node.chokepointness}",
        _ => $"{node.frontierDepth}",
    };

    void Place(GraphNode node, RectTransform disc, Camera camera)
    {
        var parent = (RectTransform)Transform;
        var middle = Chart.place + node.pos.WithZ();
        Vector2 place = parent.ScreenToLocal(camera.WorldToScreen(middle).XY()),
            rim = parent.ScreenToLocal(camera.WorldToScreen(middle + Vector3.UnitX * node.innerRadius).XY());
        (disc.LocalPosition, disc.SizeDelta) = (place.WithZ(), new(2 * Math.Abs(rim.X - place.X)));
    }
}
