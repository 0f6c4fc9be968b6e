namespace Varnhold.Skerrywar;

/// <summary>
/// What a higher layer adds to a thing of a lower one, which holds it without knowing what it is. Extension members let everybody above ask
/// the thing itself.
/// </summary>
[ByValue]
public abstract class Addition;
