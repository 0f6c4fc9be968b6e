namespace Engine;

/// <summary>Named data made once at the start and shared by all who use it: upgrades, voices, squad templates.</summary>
public abstract class DataAsset : IShared
{
    public string Name { get; set; } = "";

    /// <summary>Whether <see cref="Assets"/> knows it.</summary>
    public bool IsEntered { get; internal set; }

    /// <summary>An own copy for a run-time variant. It is not entered in <see cref="Assets"/>.</summary>
    public DataAsset Copy()
    {
        var copy = (DataAsset)MemberwiseClone();
        copy.IsEntered = false;
        return copy;
    }

    /// <summary>Right after the asset was entered.</summary>
    protected internal virtual void OnEntered() { }

    public override string ToString() => $"{GetType().Name} {Name}";
}
