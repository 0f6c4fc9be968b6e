namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>Gives each hero of a campaign his figure. One who joins later gets it with his first battle.</summary>
public sealed class HeroGenerator : Component, ICampaignDestroy
{
    const string step = nameof(HeroGenerator);
    const float farApart = 4;

    static readonly Vector3 container = new(-40, -60, 0);

    /// <summary>To be run when the campaign and its first island are there, since nobody looks at heroes before.</summary>
    public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign)
    {
        var place = new SceneObject("Hero Container");
        Object.Add(place);
        place.Transform.LocalPosition = container;
        yield return new(step);
        var count = 0;
        foreach (var hero in campaign.save.heroes)
        {
            hero.properties.GetString("Deluxe", static () => "false");
            var figure = HeroGeneratorUI.Instance.monoHeroPrefab().Object.Clone(place).Get<MonoHero>()!;
            figure.Transform.Position -= new Vector3(0, farApart * count++, 0);
            figure.Show(hero, unchecked(hero.id + campaign.NextRandomInt()));
            figure.Paint();
            yield return new(step, GenInfo.InterruptMode.forceInterrupt);
        }
        yield return new(step);
    }

    public void OnCampaignDestroy(Campaign campaign)
    {
        foreach (var hero in campaign.save.heroes) hero.monoHero?.Object.Destroy();
    }

    /// <summary>A hue that is easily told from the given ones. Hues go from 0 to 1 around the circle.</summary>
    public static float PickFreeHue(IReadOnlyList<float> hues)
    {
        const float earliest = 0.4f, latest = 0.6f;
        if (hues.Count == 0) return Chance.Main.Float();
        if (hues.Count == 1) return (hues[0] + 0.5f) % 1;
        float[] around = [.. hues.Order(), hues.Min() + 1];
        var widest = Enumerable.Range(0, hues.Count).MaxBy(i => around[i + 1] - around[i]);
        return Maths.Lerp(around[widest], around[widest + 1], Chance.Main.Float(earliest, latest)) % 1;
    }
}
