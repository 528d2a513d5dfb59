/*
 * Gives templates and copies one view of a type's fields and properties, found by a forgiving
 * name. Find and All go through Table, which builds a dictionary for a type when it is first asked
 * for and keeps it in s_tables. Table walks Lineage from the derived class upwards and forms its
 * keys with PlainName, as Find does with the name it looks up, so both sides agree on spelling.
 * Get and Set then reach the chosen property or field by reflection.
 */
using System.Reflection;

namespace Engine;

/// <summary>A field or property as templates and copies see it.</summary>
internal sealed class Member
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<Type, Dictionary<string, Member>> s_tables = [];

    private Member(FieldInfo field)
    {
        Field = field;
        Type = field.FieldType;
        IsPublic = field.IsPublic;
        // A public readonly field is closed, but a private one can be set even when it is
        // readonly, since reflection can write to it.
        CanSet = !field.IsInitOnly || !IsPublic;
    }

    private Member(PropertyInfo property, IEnumerable<FieldInfo> namesakes)
    {
        Property = property;
        // Stays null when no field has the same plain name and a fitting type; RecordWriter then
        // has no way round a missing public setter.
        Field = namesakes.FirstOrDefault(field => Backs(field, property));
        Type = property.PropertyType;
        IsPublic = true;
        CanSet = property.SetMethod is { IsPublic: true };
    }

    public Type Type { get; }

    public PropertyInfo? Property { get; }

    /// <summary>The field itself, or the one behind the property where its name gives it away.</summary>
    public FieldInfo? Field { get; }

    public bool IsPublic { get; }

    public bool CanSet { get; }

    public static IEnumerable<Member> All(Type type) => Table(type).Values;

    public static Member? Find(Type type, string name) => Table(type).GetValueOrDefault(PlainName(name));

    /// <summary>The instance fields of a type and of its bases, the most derived first.</summary>
    public static IEnumerable<FieldInfo> Fields(Type type) => Lineage(type).SelectMany(owner => owner.GetFields(Declared));

    public object? Get(object owner) => Property != null ? Property.GetValue(owner) : Field!.GetValue(owner);

    public void Set(object owner, object? value)
    {
        // DoNotWrapExceptions lets a setter's own exception out as it is, so its message reaches
        // the error report instead of that of a TargetInvocationException.
        if (Property != null)
            Property.SetValue(owner, value, BindingFlags.DoNotWrapExceptions, null, null, null);
        else
            Field!.SetValue(owner, value);
    }

    private static Dictionary<string, Member> Table(Type type)
    {
        if (s_tables.TryGetValue(type, out var table))
            return table;

        table = s_tables[type] = new(StringComparer.OrdinalIgnoreCase);
        var fields = Fields(type).ToArray();
        var fieldsByName = fields.ToLookup(field => PlainName(field.Name), StringComparer.OrdinalIgnoreCase);
        var properties = Lineage(type).SelectMany(owner => owner.GetProperties(Declared))
            .Where(property => property.GetMethod is { IsPublic: true } && property.GetIndexParameters().Length == 0)
            .Select(property => new Member(property, fieldsByName[PlainName(property.Name)]))
            .ToArray();

        // TryAdd keeps the first entry of a name, so the order of these three loops is the
        // precedence: settable properties, then fields, then the remaining properties. A field
        // thus wins over a property of the same plain name that has no public setter.
        foreach (var member in properties.Where(member => member.CanSet))
            table.TryAdd(PlainName(member.Property!.Name), member);

        // The private state of the engine's own classes is closed to templates; that of the game's components is not.
        foreach (var field in fields.Where(field => field.IsPublic || field.DeclaringType!.Assembly != typeof(Member).Assembly))
            table.TryAdd(PlainName(field.Name), new Member(field));
        foreach (var member in properties)
            table.TryAdd(PlainName(member.Property!.Name), member);

        return table;
    }

    /// <summary>
    /// The second case accepts a nullable field behind a plain property, such as a float? _width
    /// behind a float Width.
    /// </summary>
    private static bool Backs(FieldInfo field, PropertyInfo property) =>
        property.PropertyType.IsAssignableFrom(field.FieldType) || Nullable.GetUnderlyingType(field.FieldType) == property.PropertyType;

    private static IEnumerable<Type> Lineage(Type type)
    {
        for (var owner = type; owner != null && owner != typeof(object); owner = owner.BaseType)
            yield return owner;
    }

    private static string PlainName(string name)
    {
        // An auto-property's field is named like <Speed>k__BackingField, which becomes Speed.
        // Together with the prefixes cut below, m_speed, _speed and Speed share one key, as the
        // table ignores case.
        if (name.StartsWith('<'))
            name = name[1..name.IndexOf('>')];

        return name.StartsWith("m_", StringComparison.Ordinal) ? name[2..] : name.TrimStart('_');
    }
}
