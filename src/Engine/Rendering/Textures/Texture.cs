using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A picture that can be drawn. Pixel (0, 0) and coordinate (0, 0) are the bottom left. Whatever is written reaches the graphics card in
/// one upload, when the texture is next drawn.
/// </summary>
public class Texture : GpuResource
{
    /// <summary>The longest side that every supported graphics card takes.</summary>
    public const int MaxSize = 8192;

    /// <summary>Null while they are left in the file.</summary>
    private byte[]? _pixels;
    private Action? _painter;

    public Texture(int width, int height, TextureFormat format = TextureFormat.Rgba)
        : this(width, height, format, hasPixels: true)
    {
    }

    private protected Texture(int width, int height, TextureFormat format, bool hasPixels)
    {
        if (width is < 1 or > MaxSize || height is < 1 or > MaxSize)
            throw new ArgumentOutOfRangeException(nameof(width), $"A texture cannot be {width} x {height} pixels.");

        Width = width;
        Height = height;
        Format = format;
        _pixels = hasPixels ? new byte[width * height * BytesPerPixel] : [];
    }

    /// <summary>One white pixel: what is drawn where no texture is given.</summary>
    public static Texture White { get; } = CreateWhite();

    public int Width { get; }

    public int Height { get; }

    public Vector2 Size => new(Width, Height);

    public TextureFormat Format { get; }

    public TextureFilter Filter
    {
        get;
        set => SetSampling(ref field, value);
    }

    public TextureWrap Wrap
    {
        get;
        set => SetSampling(ref field, value);
    }

    /// <summary>
    /// How many halved copies are kept for drawing it small. Atlases keep few, or their sprites would run into each other.
    /// </summary>
    public int MipLevels
    {
        get;
        set
        {
            SetSampling(ref field, value);
            Source?.SmallerLevels = value;
            MarkChanged(0, 0, Width, Height);
        }
    }

    /// <summary>The pixels, row by row from the bottom.</summary>
    public ReadOnlySpan<byte> Pixels => Writable;

    /// <summary>Where the pixels are, as long as nobody has read or written any.</summary>
    internal PictureFile? Source { get; private set; }

    internal int BytesPerPixel => Format == TextureFormat.Alpha ? 1 : 4;

    /// <summary>Whether more than half its size is seen; null until somebody has looked.</summary>
    internal bool? IsSeenClosely { get; set; }

    /// <summary>Of the graphics card's copy.</summary>
    internal (int Width, int Height) CopySize => Copy is { IsHalved: true } ? (Halving.Of(Width), Halving.Of(Height)) : (Width, Height);

    /// <summary>The rectangle around all that was written since the last upload.</summary>
    internal System.Drawing.Rectangle Changed { get; set; }

    internal bool SamplingChanged { get; set; }

    /// <summary>Reads a PNG or JPEG picture.</summary>
    /// <exception cref="InvalidDataException">The bytes are no picture, or one that is too large.</exception>
    public static Texture Decode(ReadOnlySpan<byte> file, string name = "") => PictureCodec.Decode(file, name);

    /// <inheritdoc cref="Decode"/>
    public static Texture Load(string path) => Decode(File.ReadAllBytes(path), Path.GetFileNameWithoutExtension(path));

    /// <summary>Like <see cref="Load"/> for a file that stays: it is decoded only to be drawn, or when its pixels are asked for.</summary>
    public static Texture Open(string path)
    {
        var (width, height) = PictureCodec.Measure(path);
        return new Texture(width, height, TextureFormat.Rgba, hasPixels: false)
        {
            Name = Path.GetFileNameWithoutExtension(path), Source = new PictureFile(path), _pixels = null,
        };
    }

    public Color32 GetPixel(int x, int y)
    {
        var index = Math.Clamp(y, 0, Height - 1) * Width + Math.Clamp(x, 0, Width - 1);
        return Format == TextureFormat.Alpha
            ? new Color32(255, 255, 255, Pixels[index])
            : MemoryMarshal.Cast<byte, Color32>(Pixels)[index];
    }

    /// <summary>Writes one pixel; a mask keeps only the alpha. Pixels outside the texture are ignored.</summary>
    public void SetPixel(int x, int y, Color32 color)
    {
        if ((uint)x >= Width || (uint)y >= Height)
            return;

        if (Format == TextureFormat.Alpha)
            Writable[y * Width + x] = color.A;
        else
            Colors[y * Width + x] = color;
        MarkChanged(x, y, 1, 1);
    }

    /// <summary>
    /// Writes a block in the texture's format. The first row of <paramref name="rows"/> goes to row <paramref name="y"/>.
    /// </summary>
    public void SetPixels(int x, int y, int width, int height, ReadOnlySpan<byte> rows)
    {
        if (x < 0 || y < 0 || width < 0 || height < 0 || x + width > Width || y + height > Height)
            throw new ArgumentOutOfRangeException(nameof(x), $"The block {x}, {y}, {width} x {height} leaves {this}.");

        var rowLength = width * BytesPerPixel;
        for (var row = 0; row < height; row++)
            rows.Slice(row * rowLength, rowLength).CopyTo(Writable[(((y + row) * Width + x) * BytesPerPixel)..]);
        MarkChanged(x, y, width, height);
    }

    public void Fill(Color32 color)
    {
        if (Format == TextureFormat.Alpha)
            Writable.Fill(color.A);
        else
            Colors.Fill(color);
        MarkChanged(0, 0, Width, Height);
    }

    public byte[] EncodePng() => PictureCodec.Encode(this, SkiaSharp.SKEncodedImageFormat.Png, 100);

    public byte[] EncodeJpeg(int quality = 75) => PictureCodec.Encode(this, SkiaSharp.SKEncodedImageFormat.Jpeg, quality);

    public void SavePng(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        File.WriteAllBytes(path, EncodePng());
    }

    /// <summary>Has all pixels written as soon as somebody reads or draws them, and spares the work if nobody does.</summary>
    internal void PaintLater(Action painter)
    {
        _painter = painter;
        MarkChanged(0, 0, Width, Height);
    }

    /// <summary>All pixels, to be overwritten.</summary>
    internal Span<byte> EditPixels()
    {
        MarkChanged(0, 0, Width, Height);
        return Writable;
    }

    /// <summary>It is going to be drawn. The task ends when that no longer has to wait for the decoder.</summary>
    internal Task ReadAhead() => Copy == null && Source != null ? Source.ReadAhead() : Task.CompletedTask;

    private protected override void ReleaseMemory()
    {
        _painter = null;
        Keep([]);
    }

    private Span<Color32> Colors => MemoryMarshal.Cast<byte, Color32>(Writable);

    private Span<byte> Writable
    {
        get
        {
            if (_painter is { } paint)
            {
                _painter = null;
                paint();
            }

            return _pixels ?? Keep(Load(Source!.Path)._pixels!);
        }
    }

    private static Texture CreateWhite()
    {
        var white = new Texture(1, 1) { Name = "white", Filter = TextureFilter.Nearest };
        white.Fill(Color32.White);
        return white;
    }

    private byte[] Keep(byte[] pixels)
    {
        Source?.Drop();
        Source = null;
        return _pixels = pixels;
    }

    private void MarkChanged(int x, int y, int width, int height)
    {
        var block = new System.Drawing.Rectangle(x, y, width, height);
        Changed = Changed.IsEmpty ? block : System.Drawing.Rectangle.Union(Changed, block);
    }

    private void SetSampling<T>(ref T setting, T value)
    {
        setting = value;
        SamplingChanged = true;
    }
}
