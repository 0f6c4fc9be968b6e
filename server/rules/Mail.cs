namespace Varnhold.Skerrywar.Server;

/// <summary>Letters, with or without gifts. They can be thrown away once the gifts are taken.</summary>
static class Mail
{
    /// <param name="kind">Names the letter's texts, which the game has in the player's language: LETTERS/WELCOME/TITLE and …/TEXT.</param>
    public static void Send(Turn turn, string kind, List<Thing> things)
    {
        var letters = turn.player.letters;
        if (letters.Count >= Limits.mostLetters && letters.Find(static old => old.isTaken) is { } read) letters.Remove(read);
        var letter = new Letter { uuid = turn.player.NewUuid(), sent = turn.now, kind = kind, things = things };
        letters.Add(letter);
        turn.pushes.Add(("push.mail", new MailPush { Mail = { ToMessage(turn, letter) } }));
    }

    static PlayerMail ToMessage(Turn turn, Letter letter) => new()
    {
        Uuid = letter.uuid,
        Uid = turn.player.uid,
        SendTime = letter.sent,
        SendName = "Skerrywar",
        Title = $"LETTERS/{letter.kind.ToUpperInvariant()}/TITLE",
        Content = $"LETTERS/{letter.kind.ToUpperInvariant()}/TEXT",
        IsReceive = letter.isTaken,
        RewardList = letter.things.Count == 0 ? null : turn.Describe(letter.things),
    };

    public static GetAllMailResponse All(Turn turn) => new() { Mail = { turn.player.letters.Select(letter => ToMessage(turn, letter)) } };

    static Letter Find(Turn turn, long uuid) => turn.player.letters.Find(letter => letter.uuid == uuid) ?? throw new Refusal(Reason.Failed);

    public static ReceiveMailResponse Take(Turn turn, ReceiveMailRequest request)
    {
        var letter = Find(turn, request.MailUuid);
        if (letter.isTaken) throw new Refusal(Reason.TakenAlready);
        letter.isTaken = true;
        return new ReceiveMailResponse { RewardList = turn.Give(letter.things) };
    }

    public static IMessage? Delete(Turn turn, DeleteMailRequest request)
    {
        var letter = Find(turn, request.MailUuid);
        if (!letter.isTaken && letter.things.Count > 0) throw new Refusal(Reason.Failed);
        turn.player.letters.Remove(letter);
        return null;
    }

    public static IMessage? DeleteTaken(Turn turn)
    {
        turn.player.letters.RemoveAll(static letter => letter.isTaken);
        return null;
    }
}
