using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;

namespace Varnhold.Skerrywar;

/// <summary>A command whose reply is a message of its own.</summary>
public abstract class ReplyCommand<TReply>(string name, IMessage? param = null) : GameCommand(name, param) where TReply : IMessage, new()
{
    /// <summary>Called once the player's data have taken over what the reply brings.</summary>
    public Action<TReply>? callback;

    protected sealed override void OnReply(Any detail)
    {
        var reply = detail.Unpack<TReply>();
        Apply(reply);
        callback?.Invoke(reply);
    }

    /// <summary>Takes over what the reply brings.</summary>
    protected virtual void Apply(TReply reply) { }
}
