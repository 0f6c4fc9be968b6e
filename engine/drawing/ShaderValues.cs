namespace Engine;

/// <summary>Named values for a shader. Names become whole numbers once, by <see cref="Shader.Id"/>.</summary>
public abstract class ShaderValues
{
    internal enum Kind : byte { Float, Vector, Texture, Matrix }

    internal struct Entry
    {
        public int Id;
        public Kind Kind;
        public Vector4 Vector;
        public Texture? Texture;
        public Matrix4x4 Matrix;
    }

    Entry[] entries = [];
    int count, mark, markVersion;

    /// <summary>Grows with every change of a value.</summary>
    internal int ValuesVersion { get; private set; }

    internal ReadOnlySpan<Entry> Entries => entries.AsSpan(0, count);

    public void Set(int id, float value) => Write(id, Kind.Float, new(value, 0, 0, 0));
    public void Set(int id, Vector2 value) => Write(id, Kind.Vector, new(value, 0, 0));
    public void Set(int id, Vector3 value) => Write(id, Kind.Vector, new(value, 0));
    public void Set(int id, Vector4 value) => Write(id, Kind.Vector, value);
    public void Set(int id, Colour value) => Write(id, Kind.Vector, value.Vector);

    public void Set(int id, Texture? value)
    {
        ref var entry = ref Slot(id);
        if (entry.Kind == Kind.Texture && entry.Texture == value) return;
        entry.Kind = Kind.Texture;
        entry.Texture = value;
        ValuesVersion++;
    }

    public void Set(int id, Matrix4x4 value)
    {
        ref var entry = ref Slot(id);
        entry.Kind = Kind.Matrix;
        entry.Matrix = value;
        ValuesVersion++;
    }

    public void Set(string name, float value) => Set(Shader.Id(name), value);
    public void Set(string name, Vector2 value) => Set(Shader.Id(name), value);
    public void Set(string name, Vector3 value) => Set(Shader.Id(name), value);
    public void Set(string name, Vector4 value) => Set(Shader.Id(name), value);
    public void Set(string name, Colour value) => Set(Shader.Id(name), value);
    public void Set(string name, Texture? value) => Set(Shader.Id(name), value);
    public void Set(string name, Matrix4x4 value) => Set(Shader.Id(name), value);

    public bool Has(int id) => Find(id) >= 0;
    public bool Has(string name) => Has(Shader.Id(name));

    /// <summary>The value with this name; 0 when nobody set it.</summary>
    public float GetFloat(int id) => GetVector(id).X;
    public float GetFloat(string name) => GetFloat(Shader.Id(name));

    public Vector4 GetVector(int id) => Find(id) is >= 0 and var i ? entries[i].Vector : default;
    public Vector4 GetVector(string name) => GetVector(Shader.Id(name));

    public Colour GetColour(int id) => GetVector(id) is var v ? new(v.X, v.Y, v.Z, v.W) : default;
    public Colour GetColour(string name) => GetColour(Shader.Id(name));

    public Texture? GetTexture(int id) => Find(id) is >= 0 and var i ? entries[i].Texture : null;
    public Texture? GetTexture(string name) => GetTexture(Shader.Id(name));

    public Matrix4x4 GetMatrix(int id) => Find(id) is >= 0 and var i ? entries[i].Matrix : Matrix4x4.Identity;

    public void ClearValues()
    {
        Array.Clear(entries, 0, count);
        count = 0;
        ValuesVersion++;
    }

    public void CopyValuesFrom(ShaderValues other)
    {
        if (entries.Length < other.count) entries = new Entry[other.count];
        other.Entries.CopyTo(entries);
        count = other.count;
        ValuesVersion++;
    }

    /// <summary>Whether another set has the same names with the same values, so that both can be drawn in one go.</summary>
    public bool SameValues(ShaderValues? other)
    {
        if (other is null) return count == 0;
        if (ReferenceEquals(this, other)) return true;
        if (count != other.count) return false;
        for (var i = 0; i < count; i++)
        {
            ref var mine = ref entries[i];
            ref var its = ref other.entries[i];
            if (mine.Id != its.Id || mine.Kind != its.Kind || mine.Texture != its.Texture) return false;
            if (mine.Kind == Kind.Matrix ? !mine.Matrix.Equals(its.Matrix) : !mine.Vector.Equals(its.Vector)) return false;
        }
        return true;
    }

    /// <summary>A hash of the values: the same for equal sets, and most often different for others.</summary>
    internal int Mark
    {
        get
        {
            if (markVersion == ValuesVersion) return mark;
            markVersion = ValuesVersion;
            mark = 17;
            foreach (ref readonly var entry in Entries)
                mark = mark * 31 + entry.Id + entry.Vector.GetHashCode() + entry.Matrix.GetHashCode() + (entry.Texture?.GetHashCode() ?? 0);
            return mark ^= mark >> 16;
        }
    }

    void Write(int id, Kind kind, Vector4 value)
    {
        ref var entry = ref Slot(id);
        if (entry.Kind == kind && entry.Vector.Equals(value)) return;
        entry.Kind = kind;
        entry.Vector = value;
        ValuesVersion++;
    }

    int Find(int id)
    {
        for (var i = 0; i < count; i++)
            if (entries[i].Id == id) return i;
        return -1;
    }

    /// <summary>Entries are kept in the order of their ids, so that equal sets look equal.</summary>
    ref Entry Slot(int id)
    {
        var i = 0;
        while (i < count && entries[i].Id < id) i++;
        if (i < count && entries[i].Id == id) return ref entries[i];
        if (count == entries.Length) Array.Resize(ref entries, Math.Max(4, count * 2));
        Array.Copy(entries, i, entries, i + 1, count - i);
        entries[i] = new Entry { Id = id };
        count++;
        ValuesVersion++;
        return ref entries[i];
    }
}

/// <summary>Values of one renderer that go before those of its material.</summary>
public sealed class PropertyBlock : ShaderValues;
