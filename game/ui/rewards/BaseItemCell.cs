using System.Globalization;

namespace Varnhold.Skerrywar.UI;

/// <summary>The plainest cell: a picture with an amount, for lists that need no press, no name and no chance.</summary>
public sealed class BaseItemCell : Component
{
    public Image m_Icon = null!;
    public Text m_CountLB = null!;

    public void Fill(ShowRewardEntry entry)
    {
        Object.Active = true;
        m_CountLB.Value = entry.Amount.ToString(CultureInfo.InvariantCulture);
        m_Icon.Sprite = Pictures.Named(entry.IconName);
    }
}
