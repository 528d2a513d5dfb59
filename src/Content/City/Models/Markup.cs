using System.Globalization;
using System.Xml.Linq;

namespace Content;

/// <summary>Short ways to write the objects of a template.</summary>
internal static class Markup
{
    /// <summary>The world units of a cell.</summary>
    public const float Cell = 0.1f;

    /// <summary>Attributes whose value is null are left out.</summary>
    public static XElement Tag(string tag, params (string Name, object? Value)[] attributes) =>
        new(tag, attributes.Where(pair => pair.Value != null).Select(pair => new XAttribute(pair.Name, Text(pair.Value!))));

    public static XElement With(this XElement parent, params object?[] children)
    {
        parent.Add(children);
        return parent;
    }

    public static string Text(object value) => value switch
    {
        float number => (MathF.Round(number, 4) + 0).ToString("0.####", CultureInfo.InvariantCulture),
        Vector2 pair => $"{Text(pair.X)} {Text(pair.Y)}",
        Vector3 point => $"{Text(point.X)} {Text(point.Y)} {Text(point.Z)}",
        IEnumerable<XElement> objects => string.Join(", ", objects.Select(named => (string?)named.Attribute("name"))),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };
}
