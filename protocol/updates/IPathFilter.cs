namespace Varnhold.Skerrywar;

/// <summary>Picks files by their path.</summary>
public interface IPathFilter
{
    bool Accepts(string? path);
}
