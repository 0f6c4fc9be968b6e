namespace Varnhold.Skerrywar;

/// <summary>Asks another filter about the whole path, from the root of the disk on. It has no use for a file without a path.</summary>
public sealed class FullPathFilter(PathPatternFilter filter) : IPathFilter
{
    public bool Accepts(string? path) => path is not null && filter.Accepts(path.Length == 0 ? "" : Path.GetFullPath(path));
}
