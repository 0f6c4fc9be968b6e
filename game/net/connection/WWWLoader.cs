namespace Varnhold.Skerrywar;

/// <summary>Asks web services and waits for their replies, each for a limited time.</summary>
/// <remarks>
/// A successful request stays known until the code that asked has read it and removes it. Without such code it goes at once.
/// </remarks>
public sealed class WWWLoader : Singleton<WWWLoader>
{
    readonly OrderedDictionary<string, WebRequest> running = [];

    /// <param name="onError">Called with the reason; with null when the time was over.</param>
    /// <returns>The key by which the request is known.</returns>
    public string Get(string url, Action<WebRequest>? onSuccess = null, Action<string?>? onError = null, float timeoutSeconds = 10)
    {
        LoggerHelper.Info("load " + url);
        return Start(url, null, onSuccess, onError, timeoutSeconds);
    }

    public string Post(
        string url, WebForm form, Action<WebRequest>? onSuccess = null, Action<string?>? onError = null, float timeoutSeconds = 10)
    {
        LoggerHelper.Info("post " + url);
        return Start(url, form, onSuccess, onError, timeoutSeconds);
    }

    string Start(string url, WebForm? form, Action<WebRequest>? onSuccess, Action<string?>? onError, float timeoutSeconds)
    {
        var key = GameUtils.NextRequestKey();
        running[key] = new(url, form);
        StartRoutine(Watch(key, onSuccess, onError, NetClock.Now + timeoutSeconds), whileOff: true);
        return key;
    }

    public WebRequest? GetRequest(string key)
    {
        if (running.TryGetValue(key, out var request)) return request;
        LoggerHelper.Error($"No {nameof(WebRequest)} in Dic Key is {key}");
        return null;
    }

    /// <summary>Forgets a request. If it is still running, it ends without calling anybody.</summary>
    public void RemoveByKey(string key)
    {
        if (GetRequest(key) is not { } request) return;
        running.Remove(key);
        request.Dispose();
    }

    /// <summary>Forgets the oldest request for an address.</summary>
    public void RemoveByUrl(string url)
    {
        if (FindKeyByUrl(url) is { } key) RemoveByKey(key);
    }

    public WebRequest? FindByUrl(string url) => FindKeyByUrl(url) is { } key ? running[key] : null;

    public string? FindKeyByUrl(string url) => running.FirstOrDefault(entry => entry.Value.url == url).Key;

    protected override void OnDestroy()
    {
        foreach (var request in running.Values) request.Dispose();
    }

    IEnumerator Watch(string key, Action<WebRequest>? onSuccess, Action<string?>? onError, double end)
    {
        var request = running[key];
        do yield return null;
        while (!request.isDone && NetClock.Now < end);
        if (!running.TryGetValue(key, out var still) || still != request) yield break;

        if (request is { isDone: true, error: null })
        {
            LoggerHelper.Info($"{nameof(WebRequest)} success {request.url}");
            if (onSuccess is null) RemoveByKey(key);
            else onSuccess(request);
            yield break;
        }
        var error = request.error;
        var reason = error is null ? $"TimeOut url = [{request.url}]" : $"Error url = [{request.url}] error = [{error}]";
        LoggerHelper.Error($"{nameof(WebRequest)} {reason}", isShowStack: false);
        RemoveByKey(key);
        onError?.Invoke(error);
    }
}
