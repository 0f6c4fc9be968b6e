using Proto;
using Qel.UISystem;
using Varnhold.Net;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class TrainingTests() : ScreenTest<SuperUpgradeMenu>(SuperUpgradeMenu.Build())
{
    [Fact]
    public void Opens() => Assert.True(screen.isOpen);
}
