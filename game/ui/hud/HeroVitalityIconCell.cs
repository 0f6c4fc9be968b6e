namespace Varnhold.Skerrywar.UI;

/// <summary>The hero of a squad in battle. A press on the face chooses the squad.</summary>
public sealed class HeroVitalityIconCell : HeroVitalityCell
{
    EnglishSquad? squad;

    protected override float Vitality => squad?.Morale ?? 0;

    protected override bool IsFallen => squad is { IsHeroAlive: false };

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
