/*
 * Turns text into numbers, vectors, enums and other simple values without a style sheet or scene.
 * Read tries the known types first, then a static Parse method of the type, and at last a public
 * constructor that takes primitives, whose arguments come back through Read. Text that does not
 * fit raises an exception, which RecordWriter reports with its place. Read expects a Nullable to
 * be unwrapped already, as ValueReader does.
 */
using System.Globalization;
using System.Reflection;

namespace Engine;

/// <summary>Reads the values that need nothing but their text: numbers, enums, small structs and types that parse themselves.</summary>
internal static class TextValues
{
    /// <summary>
    /// Runs of separators count as one, so "1, 2" gives two items and blank text gives none.
    /// </summary>
    private static readonly char[] s_separators = [' ', ',', '|', '\t', '\r', '\n'];
    /// <summary>
    /// Null is stored too, so a type without a usable Parse is searched once.
    /// </summary>
    private static readonly Dictionary<Type, MethodInfo?> s_parsers = [];

    public static bool HasParse(Type type) => Parser(type) != null;

    /// <summary>
    /// The invariant culture makes 1.5 read the same on every machine; a thousands separator is not
    /// accepted.
    /// </summary>
    public static float Number(string text) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
        ? number
        : throw new FormatException($"\"{text}\" is no number.");

    public static string[] Items(string text) => text.Split(s_separators, StringSplitOptions.RemoveEmptyEntries);

    public static float[] Numbers(string text) => Array.ConvertAll(Items(text), Number);

    public static Vector2 Pair(string text) => Numbers(text) switch
    {
        [var both] => new Vector2(both),
        [var x, var y] => new Vector2(x, y),
        _ => throw new FormatException($"\"{text}\" is not one or two numbers."),
    };

    /// <summary>
    /// "2" gives (2, 2, 2), while "1 2" gives (1, 2, missingZ).
    /// </summary>
    public static Vector3 Triple(string text, float missingZ = 0) => Numbers(text) switch
    {
        [var all] => new Vector3(all),
        [var x, var y] => new Vector3(x, y, missingZ),
        [var x, var y, var z] => new Vector3(x, y, z),
        _ => throw new FormatException($"\"{text}\" is not one to three numbers."),
    };

    public static bool Flag(string text) =>
        bool.TryParse(text, out var flag) ? flag : throw new FormatException($"\"{text}\" is not true or false.");

    public static object Read(Type type, string text)
    {
        if (type == typeof(float))
            return Number(text);
        if (type == typeof(bool))
            return Flag(text);
        if (type == typeof(Vector2))
            return Pair(text);
        if (type == typeof(Vector3))
            return Triple(text);
        if (type == typeof(Quaternion))
            return Rotations.FromAngles(Triple(text));
        if (type.IsEnum)
            return ReadEnum(type, text);
        // A number outside the type's range, such as 300 for a byte, throws an OverflowException
        // rather than a FormatException.
        if (type.IsPrimitive)
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);

        return Parser(type)?.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [text], null) ?? Construct(type, Items(text));
    }

    private static MethodInfo? Parser(Type type)
    {
        if (s_parsers.TryGetValue(type, out var parser))
            return parser;

        parser = type.GetMethod("Parse", BindingFlags.Public | BindingFlags.Static, [typeof(string)]);
        // A Parse that returns anything but exactly this type is ignored, and the constructors are
        // tried instead.
        return s_parsers[type] = parser?.ReturnType == type ? parser : null;
    }

    private static object ReadEnum(Type type, string text)
    {
        // Hyphens are dropped from words, so top-left matches TopLeft, but a number such as -1
        // keeps its sign. Several words are joined by commas, which Enum.TryParse combines as
        // flags.
        var names = Items(text).Select(word => char.IsLetter(word[0]) ? word.Replace("-", "") : word);
        return Enum.TryParse(type, string.Join(',', names), ignoreCase: true, out var value)
            ? value
            : throw new FormatException($"\"{text}\" is none of {string.Join(", ", Enum.GetNames(type))}.");
    }

    private static object Construct(Type type, string[] numbers)
    {
        // False sorts before true, so constructors with as many parameters as there are numbers
        // come first, then the others from longest to shortest.
        var constructors = type.GetConstructors()
            .Select(constructor => (Constructor: constructor, Parameters: constructor.GetParameters()))
            .Where(found => found.Parameters.Length > 0 && found.Parameters.All(parameter => parameter.ParameterType.IsPrimitive))
            .OrderBy(found => found.Parameters.Length != numbers.Length)
            .ThenByDescending(found => found.Parameters.Length);
        foreach (var (constructor, parameters) in constructors)
        {
            // A single number fills every parameter: with constructors of two and four floats, "4"
            // calls the longer one with 4, 4, 4, 4. Other counts must match exactly, and empty
            // text matches none.
            if (numbers.Length == 1 || numbers.Length == parameters.Length)
                return constructor.Invoke([.. parameters.Select((slot, i) => Read(slot.ParameterType, numbers[i % numbers.Length]))]);
        }

        throw new FormatException($"\"{string.Join(' ', numbers)}\" is no {type.Name}.");
    }
}
