namespace Varnhold.Skerrywar;

/// <summary>An ability that has a picture.</summary>
public interface IPictured
{
    Sprite? picture { get; }
}
