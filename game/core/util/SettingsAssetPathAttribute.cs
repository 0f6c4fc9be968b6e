namespace Varnhold.Skerrywar;

/// <summary>Tells in which folder of the sources a page of settings is filled in.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SettingsAssetPathAttribute(string folder) : Attribute
{
    public string folder { get; } = folder;
}
