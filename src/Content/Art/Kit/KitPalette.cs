/*
 * Turns the colour text of recipes into colours. The constructor fills the table from lines of a
 * name and a colour, and a name given twice is an error at its line. Parse strips the changes off
 * the text, looks up what is left, then applies them from left to right.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Content;

/// <summary>Named colours. <c>gold+30</c> is lighter, <c>gold-30</c> darker and <c>gold/30</c> nearly clear.</summary>
internal sealed partial class KitPalette
{
    private readonly Dictionary<string, SKColor> _colours = [];

    public KitPalette(IEnumerable<RecipeLine> lines)
    {
        foreach (var line in lines)
        {
            line.AllowWords(2);
            if (!_colours.TryAdd(line.Name, line.Convert(line.Word(1), Colours.Parse)))
                throw line.Error($"'{line.Name}' exists already");
        }
    }

    public SKColor Parse(string text)
    {
        var name = Change().Replace(text, "");
        var colour = _colours.TryGetValue(name, out var named) ? named
            : name.StartsWith('#') ? Colours.Parse(name)
            : throw new FormatException($"'{name}' is no colour: write it like #e8c060, or one of {string.Join(", ", _colours.Keys)}");
        foreach (Match change in Change().Matches(text))
        {
            // The digits are hundredths: gold-30 asks the ramp for light -0.3, and gold/30 calls
            // Faded with 0.3.
            var share = int.Parse(change.ValueSpan[1..], CultureInfo.InvariantCulture) / 100f;
            colour = change.Value[0] == '/' ? colour.Faded(share) : ToneRamp.Of(colour).ColourAt(change.Value[0] == '+' ? share : -share);
        }

        return colour;
    }

    [GeneratedRegex(@"[-+/]\d+")]
    private static partial Regex Change();
}
