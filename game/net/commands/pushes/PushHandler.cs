using Google.Protobuf;

namespace Varnhold.Skerrywar;

/// <summary>Handles one kind of message that the server sends without being asked.</summary>
public abstract class PushHandler(string pushName)
{
    public string PushName => pushName;

    public abstract void Handle(ReadOnlyMemory<byte> bytes);
}

public abstract class PushHandler<TMessage>(string pushName) : PushHandler(pushName) where TMessage : IMessage<TMessage>, new()
{
    static readonly MessageParser<TMessage> parser = new(static () => new());

    public sealed override void Handle(ReadOnlyMemory<byte> bytes) => Apply(parser.ParseFrom(bytes.Span));

    protected abstract void Apply(TMessage message);
}
