using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace Engine.Typography;

/// <summary>One font file: shapes runs of text and gives the outlines of its glyphs. Faces live as long as the process.</summary>
internal sealed class FontFace
{
    private const int MostImages = 1 << 16;

    private readonly Lazy<SKTypeface> _typeface;
    private readonly Dictionary<string, GlyphImage> _images = [];

    private FontFace(Blob file, int index, Func<SKTypeface> typeface, bool isBold)
    {
        using var face = new Face(file, index);
        UnitsPerEm = face.UnitsPerEm;
        Shaper = new HarfBuzzSharp.Font(face);
        Shaper.SetScale(UnitsPerEm, UnitsPerEm);
        IsBold = isBold;
        _typeface = new Lazy<SKTypeface>(typeface);
    }

    public int UnitsPerEm { get; }

    public bool IsBold { get; }

    public HarfBuzzSharp.Font Shaper { get; }

    /// <summary>Opened at the first drawing: measuring does without it.</summary>
    public SKTypeface Typeface => _typeface.Value;

    /// <summary>Maps the file into memory; nothing when it does not exist.</summary>
    public static FontFace? FromFile(string path, bool isBold)
    {
        // The shaper's own way to open a file would read all of it into the heap.
        if (SKData.Create(path) is not { } data)
            return null;

        using var file = new Blob(data.Data, (int)data.Size, MemoryMode.ReadOnly, data.Dispose);
        return new FontFace(file, 0, () => SKTypeface.FromData(data), isBold);
    }

    public static FontFace? FromSystem(SKTypeface typeface)
    {
        using var stream = typeface.OpenStream(out var index);
        if (stream is not { Length: > 0 })
            return null;

        var bytes = Marshal.AllocHGlobal(stream.Length);
        var length = stream.Read(bytes, stream.Length);
        using var file = new Blob(bytes, length, MemoryMode.ReadOnly, () => Marshal.FreeHGlobal(bytes));
        return new FontFace(file, index, () => typeface, typeface.IsBold);
    }

    public bool Has(int codePoint) => Shaper.TryGetNominalGlyph(codePoint, out var glyph) && glyph != 0;

    /// <summary>The one image that stands for these glyphs in this arrangement.</summary>
    public GlyphImage ImageOf(ReadOnlySpan<PlacedGlyph> glyphs, TextStyle style)
    {
        if (IsBold)
            style &= ~TextStyle.Bold;

        var packed = MemoryMarshal.Cast<PlacedGlyph, char>(glyphs);
        var key = packed.Length < 64 ? stackalloc char[packed.Length + 1] : new char[packed.Length + 1];
        packed.CopyTo(key);
        key[^1] = (char)style;

        var lookup = _images.GetAlternateLookup<ReadOnlySpan<char>>();
        if (lookup.TryGetValue(key, out var image))
            return image;

        // Marks make endless arrangements; no font has as many glyphs.
        if (_images.Count >= MostImages)
            _images.Clear();
        return lookup[key] = new GlyphImage(this, glyphs.ToArray(), style);
    }
}
