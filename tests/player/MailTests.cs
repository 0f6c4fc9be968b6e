using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.Player;

public sealed class MailTests : PlayerTest
{
    static PlayerMail Letter(long uuid, long time, bool isRead = false) => new() { Uuid = uuid, SendTime = time, IsReceive = isRead };

    [Fact]
    public void A_letter_that_comes_again_takes_its_own_place()
    {
        var mail = new MailManager();
        mail.ReplaceAll([Letter(1, 10), Letter(2, 30, isRead: true), Letter(3, 20)]);
        mail.Merge([Letter(1, 10, isRead: true), Letter(4, 40)]);
        Assert.Equal([4, 2, 3, 1], mail.Mails.Select(static letter => letter.Uuid));
        mail.RemoveReceived();
        Assert.Equal([4, 3], mail.Mails.Select(static letter => letter.Uuid));
        mail.MarkReceived(4);
        mail.RemoveMail(3);
        Assert.False(mail.HasUnreceivedMail());
        mail.Merge([.. Enumerable.Range(5, 300).Select(static uuid => Letter(uuid, 100 + uuid))]);
        Assert.Equal((200, 304), (mail.Mails.Count, mail.Mails[0].Uuid));
    }

    [Theory]
    [InlineData("Plain [words]", "Plain [words]")]
    [InlineData("""[{ "id": 7, "content": "Hallo" }, { "id": "1", "content": "Hello" }]""", "Hello")]
    [InlineData("""[{ "id": 4, "content": "first" }, { "id": 7, "content": "second" }]""", "first")]
    [InlineData("LETTERS/SEASON/TITLE", "Left on the quay")]
    [InlineData("[]", "")]
    [InlineData("[Sic] is a word", "[Sic] is a word")]
    [InlineData("""[{ "id": 1 }]""", """[{ "id": 1 }]""")]
    public void Letters_speak_the_players_language(string content, string said) =>
        Assert.Equal(said, MailDetailUI.InPlayersLanguage(content));
}
