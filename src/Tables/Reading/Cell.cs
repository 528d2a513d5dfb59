using System.Collections;
using System.Globalization;
using System.Text;

namespace Tables;

/// <summary>Turns the text of a cell into the value of a member.</summary>
public static class Cell
{
    /// <summary>Separates the entries of a list cell.</summary>
    public const char EntrySeparator = '|';

    /// <summary>Separates the parts of one entry, as in "1*100*500".</summary>
    public const char PartSeparator = '*';

    private static readonly Dictionary<Type, Func<string, object>> s_scalars = new()
    {
        [typeof(string)] = string.Intern,
        [typeof(int)] = Parse<int>,
        [typeof(bool)] = text => text.Length == 0 || bool.Parse(text),
        [typeof(float)] = text => text.Length == 0 ? 0f : float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture),
        [typeof(double)] = text => text.Length == 0 ? 0d : double.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture),
        [typeof(long)] = Parse<long>,
        [typeof(ulong)] = Parse<ulong>,
        [typeof(uint)] = Parse<uint>,
        [typeof(short)] = Parse<short>,
        [typeof(ushort)] = Parse<ushort>,
        [typeof(sbyte)] = Parse<sbyte>,
        [typeof(byte)] = Parse<byte>,
        [typeof(decimal)] = Parse<decimal>,
        [typeof(TimeSpan)] = Parse<TimeSpan>,
        [typeof(DateTime)] = Parse<DateTime>,
        [typeof(DateTimeOffset)] = Parse<DateTimeOffset>,
        [typeof(Guid)] = Parse<Guid>,
        [typeof(byte[])] = Encoding.UTF8.GetBytes,
    };

    public static bool IsScalar(Type type) => type.IsEnum || s_scalars.ContainsKey(type);

    /// <summary>Reads a scalar, a list of entries, or an object written as JSON. Throws if the text does not fit the type.</summary>
    public static object? Read(Type type, string text)
    {
        if (s_scalars.TryGetValue(type, out var read))
            return read(text);
        if (type.IsEnum)
            return Enum.ToObject(type, Parse<int>(text));
        if (type.IsGenericType && type.IsAssignableTo(typeof(IList)))
            return ReadList(type, text);
        return text.Length == 0 ? Activator.CreateInstance(type) : rcjson.ToObject(text, type);
    }

    private static IList ReadList(Type type, string text)
    {
        var list = (IList)Activator.CreateInstance(type)!;
        if (text.Length == 0)
            return list;

        var entryType = type.GenericTypeArguments[0];
        foreach (var entry in text.Split(EntrySeparator))
            list.Add(Read(entryType, entry));
        return list;
    }

    private static object Parse<T>(string text)
        where T : struct, IParsable<T> => text.Length == 0 ? default : T.Parse(text, CultureInfo.InvariantCulture);
}
