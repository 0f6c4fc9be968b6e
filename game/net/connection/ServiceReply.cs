using System.Globalization;
using System.Text.Json;
using Proto;

namespace Varnhold.Skerrywar;

/// <summary>Reads the answers of a server's web services: whether the request worked, and its data.</summary>
static class ServiceReply
{
    public enum Outcome { Success, Refused, Broken }

    /// <summary>Sends a form. The log says what went wrong, but never what was answered, since that holds tokens.</summary>
    /// <param name="read">Takes the needed values out of a successful answer.</param>
    /// <param name="onDone">Called with these values; with nothing if the request failed or a value is missing.</param>
    public static void Ask<T>(string url, WebForm form, string task, Func<Members, T> read, Action<Outcome, T?> onDone)
        where T : class
    {
        var key = "";
        key = WWWLoader.Instance.Post(url, form, request =>
        {
            WWWLoader.Instance.RemoveByKey(key);    // others may still wait for the same address
            var outcome = Read(request.text, task, out var data);
            T? answer = null;
            try { if (outcome == Outcome.Success) answer = read(data); }
            catch (FormatException e)
            {
                LoggerHelper.Error($"{task} faild!!backend response error!! {e.Message}", isShowStack: false);
                outcome = Outcome.Broken;
            }
            onDone(outcome, answer);
        }, _ => onDone(Outcome.Broken, null));
    }

    /// <summary>Reads an answer. Failures are logged.</summary>
    /// <param name="task">What the log calls the request.</param>
    /// <param name="data">The answer's data; empty after a failure.</param>
    public static Outcome Read(string text, string task, out Members data)
    {
        data = [];
        if (!TryParse(text, task, out var reply)) return Outcome.Broken;
        if (!reply.TryGetValue("code", out var code)) return Log(Outcome.Broken, task + " Without Code Flag");
        if (code is "FAIL") return Log(Outcome.Refused, $"{task} Failed. ErrorCode:{reply.GetValueOrDefault("errorCode")}");
        if (code is not "SUCCESS") return Log(Outcome.Broken, $"{task} With Unknown State{code}");
        if (reply.GetValueOrDefault("responseData") is not Members answer)
            return Log(Outcome.Broken, task + " faild!!backend response error!! There is no data");
        data = answer;
        return Outcome.Success;
    }

    /// <summary>Reads the members of a JSON object.</summary>
    public static bool TryParse(string text, string task, out Members members)
    {
        members = [];
        try
        {
            if (JsonText.Parse(text) is Members read)
            {
                members = read;
                return true;
            }
            Log(Outcome.Broken, task + " faild!!backend response error!!");
        }
        catch (JsonException e) { Log(Outcome.Broken, $"{task} faild!!backend response error!! {e.Message}"); }
        return false;
    }

    static Outcome Log(Outcome outcome, string message)
    {
        LoggerHelper.Error(message, isShowStack: false);
        return outcome;
    }

    // Readers for members of a certain type. A FormatException names the member that has another one

    public static string Text(this Members data, string name) => Get(data, name, TableValueReader.ToText);

    public static int Int(this Members data, string name) => Get(data, name, TableValueReader.ToInt);

    /// <summary>Reads a whole number as text.</summary>
    public static string Digits(this Members data, string name) => data.Long(name).ToString(CultureInfo.InvariantCulture);

    public static long Long(this Members data, string name) => Get(data, name, TableValueReader.ToLong);

    public static Members Object(this Members data, string name) =>
        Get(data, name, value => value as Members ?? throw new FormatException("it is no object"));

    public static List<object?> List(this Members data, string name) =>
        Get(data, name, value => value as List<object?> ?? throw new FormatException("it is no list"));

    static T Get<T>(Members data, string name, Func<object?, T> read)
    {
        try { return read(data.GetValueOrDefault(name)); }
        catch (FormatException e) { throw new FormatException($"\"{name}\": {e.Message}"); }
    }
}
