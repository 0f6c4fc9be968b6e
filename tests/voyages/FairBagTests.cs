using Varnhold.Skerrywar.Chapter;

namespace Tests.Voyages;

public sealed class FairBagTests
{
    [Fact]
    public void Everything_gets_its_turn()
    {
        var bag = new FairBag<char>("abc");
        for (var round = 0; round < 5; round++) Assert.Equal("abc", [.. Enumerable.Range(0, 3).Select(_ => bag.Draw()).Order()]);
    }

    [Fact]
    public void Weights_say_how_often()
    {
        var bag = new FairBag<char>("ab", static item => item == 'a' ? 2 : 1);
        Assert.Equal(4, Enumerable.Range(0, 6).Count(_ => bag.Draw() == 'a'));
    }

    [Fact]
    public void A_condition_narrows_the_choice_if_anything_meets_it()
    {
        var bag = new FairBag<char>("ab");
        Assert.Equal('b', bag.DrawWhere(static item => item == 'b'));
        Assert.Equal('a', bag.DrawWhere(static item => item == 'x'));    // it has waited longer
        Assert.False(bag.TryDrawWhere(static item => item == 'x', out _));
        Assert.True(bag.TryDrawWhere(static item => item == 'a', out var drawn));
        Assert.Equal('a', drawn);
    }
}
