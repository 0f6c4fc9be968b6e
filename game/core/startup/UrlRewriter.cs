namespace Varnhold.Skerrywar;

/// <summary>Lets addresses that were written for one server lead to another.</summary>
public static class UrlRewriter
{
    /// <summary>The same path and query, at the account server.</summary>
    public static string ToAccountHost(string address)
    {
        var (from, to) = (new Uri(address), new Uri(LoginHub.ServiceAddress));
        return $"{to.Scheme}://{to.Host}:{to.Port}{from.PathAndQuery}";
    }
}
