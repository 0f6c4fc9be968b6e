namespace Varnhold.Skerrywar;

/// <summary>Lets addresses that were written for one server lead to another.</summary>
public static class UrlRewriter
{
    /// <summary>The address with the same path and query at the account server.</summary>
    public static string ToAccountHost(Uri address)
    {
        var server = new Uri(LoginHub.ServiceAddress);
        return $"{server.Scheme}://{server.Host}:{server.Port}{address.PathAndQuery}";
    }
}
