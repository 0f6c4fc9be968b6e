using Google.Protobuf;
using Google.Protobuf.Reflection;
using Google.Protobuf.WellKnownTypes;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Tests.Server;

/// <summary>All commands, whatever is said with them.</summary>
public sealed class CommandTests : ServerTest
{
    public static TheoryData<string> Commands => [.. Command.All.Keys];

    [Theory]
    [MemberData(nameof(Commands))]
    public void Every_command_is_answered_in_its_own_words(string name)
    {
        using var client = ServerClient.SignedIn(server);
        var command = Command.All[name];
        var reply = client.Send(name, command.request?.ParseFrom(ByteString.Empty), 1);
        var expected = command.reply?.ParseFrom(ByteString.Empty) ?? new Empty();
        if (reply.Status) Assert.Equal(expected.Descriptor.FullName, Any.GetTypeName(reply.Detail.TypeUrl));
        else Assert.NotEqual((int)Reason.Unexpected, reply.Detail.Unpack<Error>().Code);
        if (command.request is null) Assert.True(reply.Status || name is "advert.receiveLookAdReward");
        Assert.Empty(log);
    }

    [Fact]
    public void Numbers_that_make_no_sense_do_no_harm()
    {
        const int rounds = 3000;
        var chance = new Random(5);
        var client = ServerClient.SignedIn(server);
        for (var round = 0; round < rounds; round++)
        {
            var name = Command.All.Keys.ElementAt(chance.Next(Command.All.Count));
            var request = Command.All[name].request?.ParseFrom(ByteString.Empty);
            if (request is not null) Fill(request, chance);
            client.Refusal(name, request);
        }
        Assert.Empty(log);
        var resources = client.SignIn().Resources;
        Assert.All(resources, static resource => Assert.InRange(resource.Count, 0, 1_000_000));
        server.Dispose();
        Assert.Equal(resources.Select(static resource => resource.Count), resources.Select(resource => Booked(resource.ConfigId)));
    }

    /// <summary>What a resource has come to by the ledger, which has to explain all that a player has.</summary>
    long Booked(int resource)
    {
        using var connection = new Microsoft.Data.Sqlite.SqliteConnection($"Data Source={settings.database};Pooling=False");
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = $"SELECT coalesce(sum(count), 0) FROM ledger WHERE kind = 1 AND id = {resource}";
        return (long)command.ExecuteScalar()!;
    }

    /// <summary>The server answers what it can read, and hangs up on the rest.</summary>
    [Fact]
    public void Broken_messages_do_no_harm()
    {
        const int rounds = 1000;
        var chance = new Random(6);
        var client = ServerClient.SignedIn(server);
        for (var round = 1; round <= rounds; round++)
        {
            var name = Command.All.Keys.ElementAt(chance.Next(Command.All.Count));
            var request = Command.All[name].request?.ParseFrom(ByteString.Empty);
            if (request is not null) Fill(request, chance);
            var bytes = new Request { SeqId = round, Param = request is null ? null : Any.Pack(request) }.ToByteArray();
            for (var i = chance.Next(1, 4); i > 0; i--) bytes[chance.Next(bytes.Length)] = (byte)chance.Next(256);
            client.line.Send(new Packet(PacketKind.Message, name, bytes.AsMemory(0, chance.Next(bytes.Length + 1))));
            Packet? packet;
            do packet = client.Read(); while (packet is not null && packet.Value.name != name);
            if (packet is null) Assert.NotNull(client.Connect());
        }
        client.SignIn();
        Assert.NotEmpty(client.Ask<GetTaskInfoResponse>("task.info").TaskInfo);
        Assert.Empty(log);
    }

    /// <summary>Small numbers, which may name something, and the largest there are.</summary>
    static void Fill(IMessage message, Random chance)
    {
        foreach (var field in message.Descriptor.Fields.InDeclarationOrder())
        {
            if (field.IsMap) continue;
            if (!field.IsRepeated) field.Accessor.SetValue(message, Value(field, chance));
            else for (var i = chance.Next(5); i > 0; i--) ((IList)field.Accessor.GetValue(message)).Add(Value(field, chance));
        }
    }

    static object Value(FieldDescriptor field, Random chance)
    {
        if (field.FieldType == FieldType.Message)
        {
            var message = field.MessageType.Parser.ParseFrom(ByteString.Empty);
            Fill(message, chance);
            return message;
        }
        long number = chance.Next(6) switch { 0 => int.MaxValue, 1 => int.MinValue, 2 => -1, _ => chance.Next(12) };
        return field.FieldType switch
        {
            FieldType.Int32 => (int)number,
            FieldType.Int64 => chance.Next(9) == 0 ? long.MinValue : number,
            FieldType.Float => chance.Next(4) == 0 ? float.NaN : (float)number,
            FieldType.Bool => number % 2 == 0,
            FieldType.String => number.ToString(System.Globalization.CultureInfo.InvariantCulture),
            _ => throw new NotSupportedException(field.FieldType.ToString()),
        };
    }
}
