using System.Reflection;

namespace Tables;

/// <summary>One column of a table: the member of the record class that its cells fill.</summary>
public sealed record Column(MemberInfo Member, Type Type)
{
    public string Name => Member.Name;

    /// <summary>What the member says of the cells.</summary>
    public IReadOnlyList<CellAttribute> Rules { get; } = [.. RulesOf(Member, Type)];

    /// <summary>Whether numbers may be below 0. What follows a text are its arguments, which only the player reads.</summary>
    public bool IsSigned => Member.IsDefined(typeof(SignedAttribute)) || Rules.Any(rule => rule is TextAttribute { Entry: 0 });

    private static IEnumerable<CellAttribute> RulesOf(MemberInfo member, Type type)
    {
        var rules = member.GetCustomAttributes<CellAttribute>().ToList();
        if (member.GetCustomAttribute<SameAsAttribute>() is { } other)
            rules.AddRange(other.Record.GetField(other.Column)!.GetCustomAttributes<CellAttribute>());

        // Such a name says that the column holds texts. In a list of strings their arguments follow.
        if (member.Name.StartsWith("l_", StringComparison.Ordinal) && !rules.OfType<TextAttribute>().Any())
            rules.Add(new TextAttribute { Entry = type == typeof(List<string>) ? 0 : CellAttribute.Whole });
        return rules;
    }
}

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
        .. Properties(record).Select(property => new Column(property, property.PropertyType)),
        .. Fields(record).Select(field => new Column(field, field.FieldType)),
    ];

    public static KeyKind KeysOf(Type record) => record.IsDefined(typeof(TwoKeysAttribute), false) ? KeyKind.TwoColumns : KeyKind.OneColumn;

    // Reflection promises no order; metadata tokens follow the declarations.
    internal static PropertyInfo[] Properties(Type record) => [.. record.GetProperties(Members).OrderBy(member => member.MetadataToken)];

    // A record that extends another has its columns last.
    internal static FieldInfo[] Fields(Type record) =>
        [.. record.GetFields(Members).OrderBy(member => member.DeclaringType == record).ThenBy(member => member.MetadataToken)];
}
