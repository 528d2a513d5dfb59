/*
 * Flattens the proxies' object graph into a map from path to text. Read starts one walk per
 * registered proxy type, and Write goes down through dictionaries, lists and parts until it meets
 * a leaf. PartsOf reads a message by its descriptor and other objects by reflection, with the
 * field lists cached for later reads. The remaining state belongs to one read: the values, the
 * paths used so far and the objects being walked.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using Google.Protobuf;

namespace Client.Tests;

/// <summary>
/// Writes down all that a login's proxies hold, a value a path. What is absent, empty or 0 is the same and has no path. An entry of a
/// list goes by its first value, which is its id, so that the order does not matter.
/// </summary>
internal sealed class ModelState
{
    /// <summary>
    /// DeclaredOnly, because FieldsOf climbs the base types itself; without it inherited fields
    /// that are not private would come up twice.
    /// </summary>
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// An object that is no message or collection is opened only if its type comes from these
    /// assemblies.
    /// </summary>
    private static readonly Assembly[] s_read = [typeof(GameProxy).Assembly, typeof(Protocol.MessageCatalog).Assembly];
    private static readonly Dictionary<Type, (string Name, FieldInfo Field)[]> s_fields = [];

    private readonly Dictionary<string, string> _values = [];
    private readonly Dictionary<string, int> _times = [];
    /// <summary>
    /// The objects between the root and the current one. They are compared by reference, since two
    /// messages with equal content are equal but not the same object.
    /// </summary>
    private readonly HashSet<object> _above = new(ReferenceEqualityComparer.Instance);

    private ModelState()
    {
    }

    public static Dictionary<string, string> Read()
    {
        var state = new ModelState();
        foreach (var type in ProxyTable.Registered)
            state.Write(AppFacade.GetInstance().RetrieveProxy(type), type.Name);
        return state._values;
    }

    private void Write(object? value, string path)
    {
        if (IsLeaf(value))
        {
            if (TextOf(value) is { Length: > 0 } text)
                _values.Add(path, text);
            return;
        }

        // Cuts cycles only. The object is taken out again at the end, so one that is shared by two
        // owners is written under both paths.
        if (!_above.Add(value!))
            return;

        // Must be asked before IEnumerable, which a dictionary is too; its entries would otherwise
        // lose their keys.
        if (value is IDictionary dictionary)
        {
            foreach (DictionaryEntry entry in dictionary)
                Write(entry.Value, Number($"{path}[{NameOf(entry.Key)}]"));
        }
        else if (value is IEnumerable list and not IMessage)
        {
            foreach (var entry in list)
                Write(entry, Number($"{path}[{NameOf(entry)}]"));
        }
        else
        {
            foreach (var (name, part) in PartsOf(value!))
                Write(part, $"{path}.{name}");
        }

        _above.Remove(value!);
    }

    /// <summary>
    /// Keeps paths unique, as adding one twice to the values would throw. The list [5, 0, 5] gives
    /// "[5]" and "[5]~2"; the 0 is not written.
    /// </summary>
    private string Number(string path) => (_times[path] = _times.GetValueOrDefault(path) + 1) is > 1 and var time ? $"{path}~{time}" : path;

    /// <summary>
    /// Tuples count as leaves because their types lie outside the assemblies read, so they would
    /// give no fields. A ByteString would otherwise be walked byte by byte.
    /// </summary>
    private static bool IsLeaf(object? value) => value is null or IFormattable or string or bool or ByteString or ITuple;

    /// <summary>
    /// Numbers and enums equal to their type's default become empty. Strings are kept from that
    /// comparison because they have no parameterless constructor for Activator to call.
    /// </summary>
    private static string TextOf(object? value) => value switch
    {
        null or false => "",
        ByteString bytes => Convert.ToHexString(bytes.Span),
        IConvertible and not string when value.Equals(Activator.CreateInstance(value.GetType())) => "",
        _ => string.Create(CultureInfo.InvariantCulture, $"{value}"),
    };

    /// <summary>
    /// Takes the first part that has a name, going down into nested objects. If the id is 0, the
    /// next value names the entry.
    /// </summary>
    private static string NameOf(object? value) =>
        IsLeaf(value) ? TextOf(value) : PartsOf(value!).Select(part => NameOf(part.Value)).FirstOrDefault(name => name.Length > 0, "");

    /// <summary>None of a view, a timer, a handler, another proxy or a table's row.</summary>
    private static IEnumerable<(string Name, object? Value)> PartsOf(object value)
    {
        if (value is IMessage message)
            return message.Descriptor.Fields.InDeclarationOrder()
                .Select(field => (field.PropertyName, (object?)field.Accessor.GetValue(message)));

        if (!s_fields.TryGetValue(value.GetType(), out var fields))
            s_fields.Add(value.GetType(), fields = [.. FieldsOf(value.GetType())]);
        return fields.Select(each => (each.Name, each.Field.GetValue(value)));
    }

    private static IEnumerable<(string Name, FieldInfo Field)> FieldsOf(Type type)
    {
        if (!s_read.Contains(type.Assembly) || type.IsAssignableTo(typeof(Delegate)) || type.IsAssignableTo(typeof(Component))
            || (type.IsAssignableTo(typeof(Notifier)) && !type.IsAssignableTo(typeof(GameProxy))) || type == typeof(RequestLock))
            yield break;

        // Goes from the derived type upwards and stops before GameProxy, whose own fields are left
        // out.
        for (var each = type; each != null && each != typeof(object) && each != typeof(GameProxy); each = each.BaseType)
        {
            // "<Name>k__BackingField" splits into three pieces and goes by "Name"; a plain field
            // name stays whole.
            foreach (var field in each.GetFields(Own).Where(field => !field.FieldType.IsAssignableTo(typeof(GameProxy))))
                yield return (field.Name.Split('<', '>') is [_, var property, _] ? property : field.Name, field);
        }
    }
}
