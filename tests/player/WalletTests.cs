using Varnhold.Skerrywar;

namespace Tests.Player;

public sealed class WalletTests
{
    /// <summary>What is done with ten coins, whether it works, how many are left, and what is heard of it.</summary>
    [Theory]
    [InlineData("spend 10", true, 0, "10→0")]
    [InlineData("spend 0", true, 10, "")]
    [InlineData("spend 11", false, 10, "")]
    [InlineData("spend -5", false, 10, "")]
    [InlineData("add 5", true, 15, "10→15")]
    [InlineData("add -20", true, 0, "10→0")]
    [InlineData("add 2147483647", true, int.MaxValue, "10→2147483647")]
    public void Coins_come_and_go_but_never_below_none(string deed, bool works, int left, string heard)
    {
        var wallet = new Wallet { Balance = 10 };
        var changes = new List<string>();
        wallet.balanceChanged += (before, now) => changes.Add($"{before}→{now}");
        var amount = int.Parse(deed.Split(' ')[1]);
        var worked = true;
        if (deed.StartsWith("spend")) worked = wallet.TrySpend(amount);
        else wallet.Add(amount);
        Assert.Equal((works, left, heard), (worked, wallet.Balance, string.Join(' ', changes)));
    }
}
