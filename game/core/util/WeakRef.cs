using System.Diagnostics.CodeAnalysis;

namespace Varnhold.Skerrywar;

/// <summary>
/// Points at something that belongs to others, such as the island in play. Once that is gone, the reference reads as null.
/// </summary>
public sealed class WeakRef<T>(T? target = null) where T : class
{
    readonly WeakReference<T> reference = new(target!);

    public T? Target
    {
        get => reference.TryGetTarget(out var held) ? held.Alive() : null;
        set => reference.SetTarget(value!);
    }

    public bool IsAlive => Target is not null;

    public static implicit operator bool([NotNullWhen(true)] WeakRef<T>? holder) => holder is { IsAlive: true };

    public static implicit operator T?(WeakRef<T>? holder) => holder?.Target;

    public static implicit operator WeakRef<T>(T? target) => new(target);
}
