namespace Varnhold.Skerrywar;

/// <summary>192 flags in one value.</summary>
public struct BitSet192
{
    public const int RegisterCount = 3, RegisterBits = 64, Capacity = RegisterCount * RegisterBits;

    ulong register0, register1, register2;

    /// <summary>Whether at least one flag is set.</summary>
    public readonly bool Any => (register0 | register1 | register2) != 0;

    public readonly bool Get(int index) => (RegisterOf(index) >> index & 1) != 0;

    public void Set(int index, bool value)
    {
        var bit = 1ul << index;
        var changed = value ? RegisterOf(index) | bit : RegisterOf(index) & ~bit;
        switch (index / RegisterBits)
        {
            case 0: register0 = changed; break;
            case 1: register1 = changed; break;
            default: register2 = changed; break;
        }
    }

    readonly ulong RegisterOf(int index) => index is < 0 or >= Capacity
        ? throw new IndexOutOfRangeException($"index out of range ({index} / {index / RegisterBits}) - using {RegisterCount} registers")
        : (index / RegisterBits) switch { 0 => register0, 1 => register1, _ => register2 };

    /// <summary>The first <paramref name="count"/> flags as ones and zeros. The one with index 0 stands last.</summary>
    public readonly string ToBinaryString(int count)
    {
        var flags = this;
        return string.Create(Math.Min(count, Capacity), flags, static (text, flags) =>
        {
            for (var i = 0; i < text.Length; i++) text[^(i + 1)] = flags.Get(i) ? '1' : '0';
        });
    }

    public override readonly string ToString() => ToBinaryString(Capacity);
}
