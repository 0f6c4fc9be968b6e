namespace Varnhold.Skerrywar;

// How ObjectDumper shows things

/// <summary>A field whose value is of no interest.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class DumpHiddenAttribute : Attribute;

/// <summary>Shows a field through a format, with its value as {0}.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class DumpFormatAttribute(string format) : Attribute
{
    public string format { get; } = format;
}

/// <summary>A list with a place for each value of an enumeration.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class DumpIndexNamesAttribute(Type enumeration) : Attribute
{
    public Type enumeration { get; } = enumeration;
}

/// <summary>A type whose own text says enough wherever it stands in something else.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class DumpAsTextAttribute : Attribute;
