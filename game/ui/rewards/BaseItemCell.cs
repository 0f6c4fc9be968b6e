using System.Globalization;

namespace Varnhold.Skerrywar.UI;

/// <summary>A picture with an amount.</summary>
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
