using System.Text.RegularExpressions;
using SkiaSharp;

namespace Content;

/// <summary>Named colours. <c>gold+30</c> is lighter, <c>gold-30</c> darker and <c>gold/30</c> nearly clear.</summary>
internal sealed partial class KitPalette(IEnumerable<RecipeLine> lines)
{
    private readonly Dictionary<string, SKColor> _colours =
        lines.ToDictionary(line => line.Name, line => line.Convert(line.Word(1), Colours.Parse));

    public SKColor Parse(string text)
    {
        var name = Change().Replace(text, "");
        var colour = _colours.TryGetValue(name, out var named) ? named : Colours.Parse(name);
        foreach (Match change in Change().Matches(text))
        {
            var share = int.Parse(change.ValueSpan[1..]) / 100f;
            colour = change.Value[0] == '/' ? colour.Faded(share) : ToneRamp.Of(colour).ColourAt(change.Value[0] == '+' ? share : -share);
        }

        return colour;
    }

    [GeneratedRegex(@"[-+/]\d+")]
    private static partial Regex Change();
}
