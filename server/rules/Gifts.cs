namespace Varnhold.Skerrywar.Server;

/// <summary>Gifts that are given once: for a word that the player has heard somewhere, and for rating the game.</summary>
static class Gifts
{
    public static ReceiveRewardResponse ForWord(Turn turn, ReceiveRewardRequest request, IReadOnlyDictionary<string, int> words)
    {
        var word = request.Code.Trim().ToUpperInvariant();
        if (!words.TryGetValue(word, out var parcel)) throw new Refusal(Reason.WrongGiftWord);
        if (!turn.player.giftWords.Add(word)) throw new Refusal(Reason.TakenAlready);
        return new ReceiveRewardResponse { Reward = turn.Give([parcel]) };
    }

    public static GetEvaluateRewardResponse ForRating(Turn turn)
    {
        if (turn.player.hasRated) throw new Refusal(Reason.TakenAlready);
        turn.player.hasRated = true;
        return new GetEvaluateRewardResponse { RewardList = turn.Give(ConfigInfo.Of(Setting.ThanksForReview)) };
    }
}
