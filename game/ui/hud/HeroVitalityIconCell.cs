namespace Varnhold.Skerrywar.UI;

/// <summary>The hero of a squad in battle. A press on the face chooses the squad.</summary>
public sealed class HeroVitalityIconCell : HeroVitalityCell
{
    /// <summary>The mark of a hero who has left the island, and what makes him pale.</summary>
    public SceneObject leftSign = null!;
    public CanvasGroup group = null!;

    EnglishSquad? squad;

    protected override float Vitality => squad?.Morale ?? 0;

    protected override bool IsFallen => squad is { IsHeroAlive: false };

    public static SceneObject Build()
    {
        const float sign = 50;
        var face = Build<HeroVitalityIconCell>();
        var cell = face.Get<HeroVitalityIconCell>()!;
        face.Add(cell.group = new());
        face.Add(cell.leftSign = new("Left", RectTransform.At(new(1, 0), new(sign), new(8, 0)))
        {
            Panels.Badge(rim: 4), Marks.Mark(Place.InMiddle(sign / 2, sign / 2), "arrow", Palette.paper),
        });
        cell.leftSign.Active = false;
        return face;
    }

    /// <summary>A hero who has put to sea takes no orders any more. Nobody tells when that happens.</summary>
    protected override void OnUpdate()
    {
        const float pale = 0.5f;
        var hasLeft = squad is { HasLeft: true };
        if (leftSign.Active == hasLeft) return;
        leftSign.Active = hasLeft;
        group.Alpha = hasLeft ? pale : 1;
        GetBelow<UIClickable>(inactive: true)!.disabled = hasLeft || IsFallen;
    }

    public void Setup(EnglishSquad squad)
    {
        Forget();
        this.squad = squad;
        squad.onStatsChanged += Refresh;
        squad.onWipedOut += Refresh;
        squad.onAgentsChanged += Refresh;    // the hero may fall while soldiers of his live on
        Show(squad.hero?.harbinger);
    }

    void Forget()
    {
        if (squad is null) return;
        squad.onStatsChanged -= Refresh;
        squad.onWipedOut -= Refresh;
        squad.onAgentsChanged -= Refresh;
        squad = null;
    }

    public override void OnReturned()
    {
        base.OnReturned();
        Forget();
    }

    public override void OnClickHeroIcon()
    {
        if (squad is null) LoggerHelper.Info("m_squad is null");
        else SquadSelector.Instance.SelectSquad(squad, playSound: false);
    }
}
