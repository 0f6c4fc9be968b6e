using System.Globalization;
using System.Reflection;
using System.Text;

namespace Varnhold.Skerrywar;

/// <summary>Shows all that an object holds, field by field, as a text for a developer.</summary>
public static class ObjectDumper
{
    /// <summary>How deep objects in objects are shown. This also ends circles of objects that hold each other.</summary>
    const int Levels = 11;

    public static string Dump(object? value) => Dump(value, null, 0);

    static string Dump(object? value, FieldInfo? field, int depth)
    {
        if (depth > Levels) return "";
        if (value is null) return "<null>";
        if (field?.IsDefined(typeof(DumpHiddenAttribute)) == true) return "<values hidden>";
        if (field?.GetCustomAttribute<DumpFormatAttribute>() is { } shown)
            return string.Format(CultureInfo.InvariantCulture, shown.format, value);

        var type = value.GetType();
        if (type.IsPrimitive || type.IsEnum || value is string or decimal
            || (depth > 0 && (value is Component or SceneObject or DataAsset or Delegate
                || type.IsDefined(typeof(DumpAsTextAttribute), inherit: true))))
            return Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

        var text = new StringBuilder();
        if (value is IEnumerable list)
        {
            var names = field?.GetCustomAttribute<DumpIndexNamesAttribute>()?.enumeration;
            var i = 0;
            foreach (var item in list)
            {
                var name = names is null ? null : Enum.GetName(names, i);
                Line(name ?? i.ToString(CultureInfo.InvariantCulture), item, field);
                i++;
            }
            return i == 0 ? $"{type.Name} [empty]" : text.ToString();
        }
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (var level = type; level is not null; level = level.BaseType)
            foreach (var part in level.GetFields(own))
                Line(NameOf(part), part.GetValue(value), part);
        return text.ToString();

        void Line(string name, object? item, FieldInfo? through) =>
            text.Append('\n').Append(' ', 4 * (depth + 1)).Append(name).Append(" : ").Append(Dump(item, through, depth + 1));
    }

    /// <summary>An auto-property keeps its value in a field named after it: "&lt;name&gt;k__BackingField".</summary>
    static string NameOf(FieldInfo field) =>
        field.Name.StartsWith('<') ? field.Name[1..field.Name.IndexOf('>')].Split('.')[^1] : field.Name;
}
