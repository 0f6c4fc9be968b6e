namespace Engine;

/// <summary>Named data made once at the start and shared by all who use it: upgrades, voices, squad templates.</summary>
public abstract class DataAsset : IShared
{
    public string Name { get; set; } = "";

    /// <summary>An own copy for a run-time variant. It is not entered in <see cref="Assets"/>.</summary>
    public DataAsset Copy() => (DataAsset)MemberwiseClone();

    /// <summary>Right after the asset was entered.</summary>
    protected internal virtual void OnEntered() { }

    public override string ToString() => $"{GetType().Name} {Name}";
}
