namespace Proto;

/// <summary>One list of texts inside a list of them.</summary>
public sealed class StringList
{
    public List<string> list = [];

    public static StringList WrapStringList(List<string> strList) => new() { list = strList };
}
