namespace Varnhold.Skerrywar;

/// <summary>Something that a soldier can be given to throw.</summary>
public interface IThrowable
{
    void AttachTo(Transform hand);

    void SetVisible(bool value);

    void ThrowAt(Vector3 target);

    /// <summary>Called when the throw comes to nothing.</summary>
    void Drop();
}
