using Google.Protobuf;

namespace Varnhold.Skerrywar.Protocol;

/// <summary>What the server says without being asked, each with its own message.</summary>
public static class Push
{
    public static IReadOnlyDictionary<string, MessageParser> All { get; } = new Dictionary<string, MessageParser>
    {
        ["push.init"] = Protocol.Init.Parser,
        ["push.mail"] = MailPush.Parser,
        ["push.advertInfo"] = AdvertInfoPush.Parser,
        ["push.rechargeAward"] = RechargeAwardResponse.Parser,
        ["push.costList"] = PushCostList.Parser,
        ["push.taskInfo"] = TaskInfoPush.Parser,
    };
}
