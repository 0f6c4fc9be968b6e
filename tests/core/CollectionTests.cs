using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class CollectionTests : WorldTest
{
    [Fact]
    public void Lists_are_shuffled_fairly_or_by_weight()
    {
        Chance.Main.Seed(1);
        var first = new int[4];
        for (var i = 0; i < 4000; i++)
        {
            List<int> list = [0, 1, 2, 3];
            list.Shuffle();
            first[list[0]]++;
            Assert.Equal(6, list.Sum());
        }
        Assert.All(first, f => Assert.InRange(f, 850, 1150));

        var heavyFirst = 0;
        for (var i = 0; i < 2000; i++)
        {
            List<int> weights = [0, 1, 3, 0];
            weights.ShuffleWeighted(w => w);
            Assert.Equal(0, weights[2] + weights[3]);
            if (weights[0] == 3) heavyFirst++;
        }
        Assert.InRange(heavyFirst, 1550, 1780);   // five times out of six

        List<(int Key, char Name)> pairs = [(2, 'a'), (1, 'b'), (2, 'c'), (0, 'd'), (1, 'e')];
        pairs.StableSort((a, b) => a.Key - b.Key);
        Assert.Equal("dbeac", string.Concat(pairs.Select(p => p.Name)));
    }
}
