using Qel.Utilities;

namespace Varnhold.Skerrywar.UI;

/// <summary>How much there is of one thing on a voyage: its coins, or what was found.</summary>
sealed class Supply : Component
{
    public const float width = 148, height = 76;

    /// <summary>How long the number runs when coins come or go.</summary>
    const float runSeconds = 0.5f;

    Label count = null!;
    int shown;

    [NotCloned] Wallet? wallet;
    [NotCloned] Tween? run;

    public static SceneObject Build(string name, string picture, RectTransform place, out Supply supply)
    {
        supply = new() { count = Lettering.Name(default, Lettering.figure, alignment: TextAlignment.MiddleLeft) };
        place.SizeDelta = new(width, height);
        return new(name, place)
        {
            supply, Panels.Plaque(), Marks.Icon(RectTransform.At(new(0, 0.5f), new(60), new(12, 0)), picture),
            new SceneObject("Count", Place.Between(84, 12)) { supply.count },
        };
    }

    public void Show(int number)
    {
        shown = number;
        count.words = Words.Plain(IntStringCache.GetNumber(number));
    }

    /// <summary>Shows the coins of a wallet from now on.</summary>
    public void Show(Wallet purse)
    {
        if (purse == wallet) return;
        LetGo();
        wallet = purse;
        wallet.balanceChanged += Run;
        Show(wallet.Balance);
    }

    void Run(int before, int now)
    {
        run?.Stop();
        run = Tween.Start(this, () => (float)shown, now, runSeconds, n => Show((int)MathF.Round(n)), Maths.Lerp).InRealTime();
    }

    void LetGo()
    {
        run?.Stop();
        if (wallet is not null) wallet.balanceChanged -= Run;
    }

    protected override void OnDestroy() => LetGo();
}
