namespace Varnhold.Skerrywar.UI;

/// <summary>The face of a hero and his morale before a battle, when there is no squad yet.</summary>
public sealed class HeroVitalityIconCell_loadout : HeroVitalityCell
{
    HarbingerData? hero;

    protected override float Vitality => hero?.GetVitality() ?? 0;

    public void Setup(HarbingerData hero)
    {
        this.hero = hero;
        moraleText.Colour = Portraits.Of(hero.Id).cloth.letters;    // it stands on his cloth
        Show(hero);
    }

    public override void OnClickHeroIcon() => LoggerHelper.Info("m_squad is null");
}
