namespace Varnhold.Skerrywar;

/// <summary>Lets addresses that were written for one server lead to another.</summary>
public static class UrlRewriter
{
    static IReadOnlyList<string> cdnList = [];

    /// <summary>The servers that hand out releases of the game's data, all the same ones.</summary>
    public static void SetCdnList(IReadOnlyList<string> servers) => cdnList = servers;

    public static int CdnCount => cdnList.Count;

    /// <summary>Where a server has its releases.</summary>
    public static string CdnUrl(int index) =>
        At(cdnList[index], "/cdn" + ConfigReader.Instance.GetValue(ClientConstants.SETTING, ClientConstants.CONFIG_OF_DEFAULT_CDN_PATH));

    /// <summary>Where a server has the files of its releases, which may lie elsewhere than their lists.</summary>
    public static string ResourceUrl(int index) =>
        CdnUrl(index) + ConfigReader.Instance.GetValue(ClientConstants.SETTING, ClientConstants.CONFIG_OF_DEFAULT_CDN_RESOURCE_PATH);

    /// <summary>The address with the same path and query at the account server.</summary>
    public static string ToAccountHost(Uri address) => At(LoginHub.ServiceAddress, address.PathAndQuery);

    static string At(string server, string pathAndQuery)
    {
        var address = new Uri(server);
        return $"{address.Scheme}://{address.Host}:{address.Port}{pathAndQuery}";
    }
}
