using Qel.Utilities;

namespace Varnhold.Skerrywar.UI;

/// <summary>The faces of the raiders who came, with how many of each are gone. They drop one after the other.</summary>
public sealed class EnemyLineup : Component
{
    const string drop = "Drop";
    const float first = 0.3f, step = 0.6f;

    /// <summary>Scale of the numbers where many faces have to be small.</summary>
    const float smallestNumber = 0.7f;

    static readonly AudioEventReference turnSound = "UI/InGame/EnemyFaceTurn", dropSound = "UI/InGame/EnemyFaceDeath";

    /// <summary>The face of a beaten raider hops, falls over and pales.</summary>
    static readonly AnimatorPlan plan = new()
    {
        new AnimatorLayer
        {
            new AnimatorState("Rest"),
            new AnimatorState(drop, new Clip(0.35f)
                .Move((Transform t) => t.LocalPosition.Y, Curve.Soft((0, 0), (0.1f, 14), (0.26f, -4), (0.35f, 0)), "Face")
                .Move((Transform t) => t.LocalEuler.Z, Curve.Soft((0, 0), (0.26f, -14), (0.35f, -11)), "Face")
                .Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 1), (0.35f, 0.55f)), "Face")),
        },
    };

    public AgentInfo outroAgentExample = null!;

    readonly List<AgentInfo> icons = new(8);

    public static SceneObject Build(RectTransform place, float face, float gap)
    {
        var example = AgentInfo.Build(face);
        example.Add(new Animator(plan) { InRealTime = true });
        return new("Raiders", place)
        {
            new EnemyLineup { outroAgentExample = example.Get<AgentInfo>()! }, new CanvasGroup(),
            new RowLayout { Spacing = gap, Alignment = new(0.5f) },
            example,
        };
    }

    void Build(EnemyLineupIntro intro)
    {
        if (icons.Count > 0) return;
        foreach (var entry in intro.entries)
        {
            var icon = outroAgentExample.Clone(outroAgentExample.Object.Parent);
            icon.reference = entry.reference;
            icons.Add(icon);
        }
        outroAgentExample.Object.Active = false;
    }

    /// <summary>Shows all kinds of raiders that have come to the present island.</summary>
    public void Show()
    {
        if (EnemyLineupIntro.current is not { } intro) return;
        Build(intro);
        for (var i = 0; i < icons.Count; i++)
        {
            var entry = intro.entries[i];
            icons[i].Object.Active = entry.present && icons[i].Show((int)entry.reference.kind);
            icons[i].text.Value = IntStringCache.GetNumber(entry.count);
        }
        Object.Fit();
        foreach (var icon in icons) icon.text.Transform.LocalScale = new(Math.Max(1, smallestNumber / Transform.LocalScale.X));
    }

    public IEnumerator Reveal()
    {
        yield return Wait.RealSeconds(first);
        for (var i = 0; i < icons.Count; i++)
        {
            if (!icons[i].Object.Active) continue;
            if (EnemyLineupIntro.IsMet(EnemyLineupIntro.current!.entries[i]))
            {
                AudioEventWrapper.PostEvent(turnSound);
                yield return Wait.RealSeconds(step);
            }
            icons[i].Get<Animator>()!.Play(drop);
            AudioEventWrapper.PostEvent(dropSound);
            yield return Wait.RealSeconds(step);
        }
    }
}
