/*
 * Fills an object's members from a markup element: first from its attributes, then from its
 * children. An attribute goes through Set, which follows dotted names into nested records; a child
 * goes through Read, which may build a list, a map or a record and calls Fill again for the
 * latter. Both end in Store, which writes the member and reports the types concerned to CopyRules
 * and CopyPlan. Text is expanded by the ValueReader before it is read as a value.
 */
using System.Collections;

namespace Engine;

/// <summary>Sets the members of a component, record or data asset from attributes and sub-elements.</summary>
internal readonly struct RecordWriter(ValueReader reader, bool withSamples = false)
{
    public const string SamplePrefix = "sample.";

    /// <summary>Whether an error comes from what was written, and so should be reported with its place.</summary>
    public static bool IsFault(Exception error) => error is not (TemplateException or OutOfMemoryException);

    public void Fill(object target, MarkupElement element, string? except = null)
    {
        foreach (var attribute in element.Attributes)
        {
            // With samples on, sample.text sets the member text; attributes are applied in turn,
            // so the later of text and sample.text wins.
            var isSample = attribute.Name.StartsWith(SamplePrefix, StringComparison.Ordinal);
            if (attribute.Name == except || (isSample && !withSamples))
                continue;

            try
            {
                Set(target, isSample ? attribute.Name[SamplePrefix.Length..] : attribute.Name, reader.Expand(attribute.Value));
            }
            catch (Exception error) when (IsFault(error))
            {
                // A TemplateException passes the filter untouched, so an error from a nested
                // element keeps the place it was first given.
                throw attribute.Error($"{attribute.Name}: {error.Message}");
            }
        }

        foreach (var child in element.Children)
        {
            try
            {
                var member = Find(target, child.Tag);
                // An existing record is handed on and changed in place, which keeps the members
                // that the element does not mention. Collections and values given as text are made
                // anew and replace the old ones.
                var isCollection = Collections.ItemType(member.Type) != null || Collections.EntryTypes(member.Type) != null;
                Store(target, member, Read(member.Type, child, isCollection || child.Text != null ? null : member.Get(target)));
            }
            catch (Exception error) when (IsFault(error))
            {
                throw child.Error($"{child.Tag}: {error.Message}");
            }
        }
    }

    /// <summary>Sets a member, or with a dotted name a member of one of its records.</summary>
    public void Set(object target, string path, string text)
    {
        var dot = path.IndexOf('.');
        var member = Find(target, dot < 0 ? path : path[..dot]);
        if (dot < 0)
        {
            Store(target, member, reader.Read(member.Type, text));
            return;
        }

        // For size.x this fetches size, or makes it if null, and sets x in it. A struct arrives as
        // a boxed copy, so without the Store below the change would be lost.
        var record = Writable(member.Get(target) ?? Make(member.Type));
        Set(record, path[(dot + 1)..], text);
        Store(target, member, record);
    }

    private static Member Find(object target, string name) =>
        Member.Find(target.GetType(), name) ?? throw new FormatException($"{target.GetType().Name} has no member \"{name}\".");

    private static void Store(object target, Member member, object? value)
    {
        // A property without a public setter can still be filled through its field if it is of a
        // reference type other than string; the rest is refused.
        if (member.CanSet)
            member.Set(target, value);
        else if (member is { Field: { } field, Type.IsValueType: false } && member.Type != typeof(string))
            field.SetValue(target, value);
        else
            throw new FormatException("It cannot be set.");

        // The value's own type is registered, since it may be derived from the member's declared
        // type.
        if (value != null && !member.Type.IsValueType)
            CopyRules.AddRecord(value.GetType());
        CopyPlan.For(target.GetType()).Include(member);
    }

    private static object Make(Type type)
    {
        // Activator would return null for a Nullable, so the type inside it is made instead.
        type = Nullable.GetUnderlyingType(type) ?? type;
        return TemplateTypes.CanMake(type)
            ? Activator.CreateInstance(type, nonPublic: true)!
            : throw new FormatException($"{type.Name} has no constructor without parameters.");
    }

    /// <summary>Assets and other objects are shared, so writing into one through a member would change it for everybody.</summary>
    private static object Writable(object record) => record is EngineObject || AssetKinds.IsAsset(record.GetType())
        ? throw new FormatException($"The members of a {record.GetType().Name} cannot be set from here.")
        : record;

    private object? Read(Type type, MarkupElement element, object? existing = null, string? except = null)
    {
        // The order matters: text inside the element wins over its children, and collections are
        // recognised before the value attribute and the general record are tried.
        if (element.Text != null)
            return reader.Read(type, reader.Expand(element.Text));
        if (Collections.ItemType(type) is { } item)
            return ReadList(type, item, element);
        if (Collections.EntryTypes(type) is var (key, value))
            return ReadMap(type, key, value, element);
        // The short form value="3" gives way if the type has a member of that name itself.
        // Primitives are exempt from that test, because a private field such as Int32's m_value
        // would answer to it.
        if (element.Find("value") is { } plain && (type.IsPrimitive || type.IsEnum || Member.Find(type, "value") == null))
            return reader.Read(type, reader.Expand(plain.Value));

        // A tag that names a class fitting the wanted type selects that class, so one list can
        // hold several derived types. An existing record takes precedence over the tag.
        var named = TemplateTypes.Find(element.Tag);
        var record = Writable(existing ?? Make(named?.IsAssignableTo(type) == true ? named : type));
        CopyRules.AddRecord(record.GetType());
        Fill(record, element, except);
        return record;
    }

    private IList ReadList(Type type, Type item, MarkupElement element)
    {
        var items = new List<object?>();
        foreach (var child in element.Children)
            items.Add(Read(item, child));

        return Collections.MakeList(type, items);
    }

    private IDictionary ReadMap(Type type, Type key, Type value, MarkupElement element)
    {
        var map = (IDictionary)Make(type);
        // The key attribute belongs to the map, so it is kept from the record's members. A
        // duplicate key makes Add throw, which Fill reports at the map's element.
        foreach (var child in element.Children)
            map.Add(reader.Read(key, reader.Expand(child.Require("key")))!, Read(value, child, except: "key"));

        return map;
    }
}
