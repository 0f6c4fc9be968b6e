/*
 * Checks that closing the fog wins over an opening that is still under way. Two components run one
 * routine each, and the swapped indices let either the first or the second one added do the
 * opening.
 */
using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class FogVeilTests : WorldTest
{
    sealed class Traveller : Component;

    /// <summary>A player may leave an island while the fog over it still opens.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    public void A_fog_that_is_to_close_opens_no_further(int opening, int closing)
    {
        var veil = new FogVeil();
        Traveller[] travellers = [new(), new()];
        scene.Add(new SceneObject("Fog") { veil });
        foreach (var traveller in travellers) scene.Add(new SceneObject("Traveller") { traveller });
        travellers[opening].StartRoutine(veil.Open(4));
        Frames(60);
        var amount = FogVeil.amount;
        travellers[closing].StartRoutine(veil.Close());
        while (!veil.isClosed)
        {
            Frames();
            // The lower limit is the amount of the frame before, so the veil may stand still but
            // not open again.
            Assert.InRange(FogVeil.amount, amount, 1);
            amount = FogVeil.amount;
        }
        Frames(240);
        Assert.Equal(1, FogVeil.amount, 0.01f);
    }
}
