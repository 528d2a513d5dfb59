using System.Reflection;

namespace Tables;

/// <summary>One column of a table: the member of the record class that its cells fill.</summary>
public readonly record struct Column(string Name, Type Type, CellRuleAttribute? Rule = null);

/// <summary>What the record classes say about their tables.</summary>
public static class RecordSchema
{
    private const BindingFlags Members = BindingFlags.Public | BindingFlags.Instance;

    /// <summary>The record classes of all configuration tables, by name. The text tables are not among them.</summary>
    public static IReadOnlyList<Type> All =>
    [
        .. typeof(ConfigDefine).Assembly.GetExportedTypes()
            .Where(type => type.Namespace == nameof(Tables) && type.Name.EndsWith("Define", StringComparison.Ordinal))
            .Where(type => type != typeof(LanguageSplitDefine))
            .OrderBy(type => type.Name, StringComparer.Ordinal),
    ];

    /// <summary>The columns in the order of a row's cells: properties first, then fields.</summary>
    public static IReadOnlyList<Column> Columns(Type record) =>
    [
        .. Properties(record).Select(property => new Column(property.Name, property.PropertyType)),
        .. Fields(record).Select(field => new Column(field.Name, field.FieldType, field.GetCustomAttribute<CellRuleAttribute>())),
    ];

    public static KeyKind KeysOf(Type record) => record.IsDefined(typeof(TwoKeysAttribute), false) ? KeyKind.TwoColumns : KeyKind.OneColumn;

    // Reflection promises no order; metadata tokens follow the declarations.
    internal static PropertyInfo[] Properties(Type record) => [.. record.GetProperties(Members).OrderBy(member => member.MetadataToken)];

    // A record that extends another has its columns last.
    internal static FieldInfo[] Fields(Type record) =>
        [.. record.GetFields(Members).OrderBy(member => member.DeclaringType == record).ThenBy(member => member.MetadataToken)];
}
