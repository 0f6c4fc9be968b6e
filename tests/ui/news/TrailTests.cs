using Proto;
using Tests.Player;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class TrailTests : PlayerTest
{
    static ProduceInfoItem Parcel(params int[][] things) =>
        new() { id = "1", Product = [.. things.Select(static thing => new IntegerList { list = [.. thing] })] };

    [Fact]
    public void The_list_of_all_gifts_has_each_thing_once_and_the_best_first()
    {
        const int resource = 1, item = 2, hero = 4;
        var gifts = WarTokenUIMenu.Featured([
            Parcel([item, 2, 1, 0], [resource, 1, 100, 0]), Parcel([hero, 5, 1, 0], [resource, 2, 30, 0]),
            Parcel([item, 2, 2, 0], [hero, 4, 1, 0], [item, 101, 1, 0]), Parcel([resource, 1, 50, 0]),
        ]);
        Assert.Equal([(101, 1), (4, 1), (5, 1), (2, 30), (1, 150), (2, 3)], gifts.Select(static gift => (gift.thing.Id, gift.count)));
    }
}
