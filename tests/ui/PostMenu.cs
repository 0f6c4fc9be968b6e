using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The post: all letters. A press on one takes what came with it.</summary>
public sealed class PostMenu : PlayerScreen
{
    Rows<ListRow> letters = null!;

    public static SceneObject Build()
    {
        var menu = new PostMenu();
        var list = Panels.ScrollList(Place.Within(24, 24, 24, 24));
        menu.letters = new(list.Child("Rows")!, ListRow.Maker(height: 96));
        return Screens.Full("Post", menu, "LETTERS/TITLE",
            new SceneObject("Letters", Place.At(0, 0, 960, 848)) { Panels.Sheet(Panels.largeRadius), list },
            Controls.Disc("Bin", Place.At(1000, 24, 104, 104), "bin", menu.Clear));
    }

    /// <summary>Called when the menu opens, and whenever the server has said something.</summary>
    protected override void Show(PlayerData player) =>
        letters.Show(player.mail.Mails, static letter => letter.Uuid, static (row, letter) =>
        {
            row.mark.Sprite = Pictures.Named("mail");
            row.words.words = new Words(letter.Title);
            row.news.Active = !letter.IsReceive;
            row.press = () => new ReceiveMailCommand(letter.Uuid).Send();
        });

    void Clear() => new DeleteAllMailCommand().Send();
}
