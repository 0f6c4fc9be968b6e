using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The card for what was found on an island waits until it is taken.</summary>
public sealed class FoundThingTests : MenuTest
{
    [Fact]
    public void What_has_only_a_name_is_shown_without_a_picture()
    {
        var card = EndLevelItemPopup.Build();
        card.Active = false;
        canvas.Add(card);
        var showing = card.Get<EndLevelItemPopup>()!.ShowFoundItem("UPGRADES/TYPES/ITEM/NAME");
        Assert.True(showing.MoveNext() && showing.MoveNext());
        Frames();
        Assert.True(card.Active);
        Assert.False(card.GetBelow<MaskedSprite>(inactive: true)!.image.Object.Active);
        Assert.Contains("UPGRADES/TYPES/ITEM/NAME", card.AllBelow<Label>().Select(static label => label.words.text));

        Click(card.Child("Take")!);
        Assert.False(showing.MoveNext());
        Assert.False(card.Active);
    }
}
