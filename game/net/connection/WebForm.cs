using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>The fields that a web request sends, in their order.</summary>
public sealed class WebForm : List<KeyValuePair<string, string>>
{
    public void Add(string name, string value) => Add(new(name, value));

    public void Add(string name, int value) => Add(name, value.ToString(CultureInfo.InvariantCulture));
}
