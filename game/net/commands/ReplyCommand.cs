using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;

namespace Varnhold.Skerrywar;

/// <summary>A command whose reply is a message of its own.</summary>
public abstract class ReplyCommand<TReply>(string name, IMessage? param = null) : GameCommand(name, param)
    where TReply : IMessage, new()
{
    /// <summary>Called once the player's data have taken over the reply.</summary>
    public Action<TReply>? callback;

    protected sealed override void OnReply(Any detail)
    {
        var reply = detail.Unpack<TReply>();
        Apply(reply);
        callback?.Invoke(reply);
    }

    /// <summary>Takes the reply over into the player's data.</summary>
    protected virtual void Apply(TReply reply) { }
}
