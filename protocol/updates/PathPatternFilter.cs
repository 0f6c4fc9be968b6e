using System.Text.RegularExpressions;

namespace Varnhold.Skerrywar;

/// <summary>Picks files by their path.</summary>
/// <remarks>
/// The pattern is a list of regular expressions, parted by ";" (a ";" inside is written "\;"). A path passes if it matches
/// one of them, or if there is none, and does not match one that begins with "-". Letter case does not matter.
/// </remarks>
public sealed class PathPatternFilter : IPathFilter
{
    readonly List<Regex> include = [], exclude = [];

    public PathPatternFilter(string pattern)
    {
        foreach (Match match in Regex.Matches(pattern, @"(\\.|[^;])+", RegexOptions.Singleline))
        {
            var item = match.Value.Replace(@"\;", ";");
            var sign = item[0] is '+' or '-' ? 1 : 0;
            (item[0] == '-' ? exclude : include).Add(new(item[sign..], RegexOptions.IgnoreCase | RegexOptions.Singleline));
        }
    }

    public bool Accepts(string? path) => path is not null
        && (include.Count == 0 || include.Exists(r => r.IsMatch(path))) && !exclude.Exists(r => r.IsMatch(path));
}
