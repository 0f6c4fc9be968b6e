namespace Varnhold.Skerrywar;

/// <summary>Coins to spend. Whoever shows them hears of each change.</summary>
public sealed class Wallet
{
    /// <summary>Heard after the number of coins has changed, with the old and the new one.</summary>
    public event Action<int, int>? balanceChanged;

    public int Balance
    {
        get;
        set
        {
            if (value == field) return;
            var before = field;
            field = value;
            balanceChanged?.Invoke(before, value);
        }
    }

    /// <summary>Adds coins, or takes some away as long as there are any.</summary>
    public void Add(int amount) => Balance = (int)Math.Clamp((long)Balance + amount, 0, int.MaxValue);

    /// <summary>Pays a price, if there are enough coins.</summary>
    public bool TrySpend(int amount)
    {
        if (amount < 0 || amount > Balance) return false;
        Balance -= amount;
        return true;
    }
}
