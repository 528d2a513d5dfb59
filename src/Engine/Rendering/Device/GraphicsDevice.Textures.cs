/*
 * Creates, binds, fills and frees the GL textures that stand behind Texture and RenderTexture
 * objects. BindTexture is the usual way in: it finds or creates the copy, then sends changed
 * sampling and changed pixels, either from the picture file or from memory. The helpers below it
 * work on whatever is bound to the selected unit, so binding must come first. Bindings are
 * remembered per unit to save calls, and must be forgotten whenever textures are deleted or others
 * may have used the context. Deletion itself waits in a queue until the main thread can make GL
 * calls.
 */
using System.Buffers;
using System.Collections.Concurrent;
using System.Drawing;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>Keeps the graphics card's copies of textures up to date.</summary>
public sealed unsafe partial class GraphicsDevice
{
    private const TextureTarget Flat = TextureTarget.Texture2D;
    private const int Red = (int)GLEnum.Red;

    /// <summary>
    /// Concurrent because finalizers add to it from their own thread, where no GL call may be made.
    /// </summary>
    private readonly ConcurrentQueue<GpuCopy> _retired = [];

    /// <summary>What each texture unit holds, since hundreds of draws ask for the same again; 0 where that is not known.</summary>
    private readonly uint[] _bound = new uint[16];

    private int _unit;
    private RenderTexture? _colorCopy;
    private RenderTexture? _depthCopy;

    internal FileTextures FileTextures { get; } = new();

    internal void DeleteLater(GpuCopy copy) => _retired.Enqueue(copy);

    /// <summary>Chooses the unit that the next textures are bound to.</summary>
    internal void SelectUnit(int unit)
    {
        if (_unit != unit)
            _gl.ActiveTexture(TextureUnit.Texture0 + unit);
        _unit = unit;
    }

    /// <summary>Binds a texture to the selected unit, after uploading what has changed.</summary>
    internal void BindTexture(Texture texture)
    {
        // A copy from another device does not count. When Reuse succeeds, the next line relies on
        // the copy being there; CreateTexture leaves the new texture bound by itself.
        if (texture.Copy?.Device == this || FileTextures.Reuse(texture))
            Bind(texture.Copy!.Texture);
        else
            CreateTexture(texture, texture.Format == TextureFormat.Alpha ? InternalFormat.R8 : InternalFormat.Rgba8);

        texture.Copy!.LastDrawn = Time.RealNow;
        if (texture.SamplingChanged)
            SetSampling(texture);
        // A render texture gets its picture by being drawn into, so there are no pixels to send.
        if (!texture.Changed.IsEmpty && texture is not RenderTexture)
            UploadPixels(texture);
    }

    private void Bind(uint handle)
    {
        if (_bound[_unit] != handle)
            _gl.BindTexture(Flat, handle);
        _bound[_unit] = handle;
    }

    private void ForgetBoundTextures()
    {
        // Called directly because SelectUnit would trust the remembered unit and might skip the
        // call.
        _gl.ActiveTexture(TextureUnit.Texture0);
        _unit = 0;
        // No real texture is numbered 0, so the next Bind on each unit reaches GL.
        Array.Clear(_bound);
    }

    private void DeleteRetired()
    {
        if (_retired.IsEmpty)
            return;

        while (_retired.TryDequeue(out var copy))
            copy.Delete(_gl);

        // The next textures may get the numbers of those that have gone.
        ForgetBoundTextures();
    }

    private void CreateTexture(Texture texture, InternalFormat format)
    {
        // The copy must be in place before Allocate, whose sampling setup counts the levels by
        // IsHalved.
        texture.Copy = new GpuCopy(this) { IsHalved = texture.IsSeenClosely == false && texture.Source is { ComesHalved: true } };
        texture.Copy.Texture = Allocate(format, texture);
        // Marks the whole texture as changed, so that BindTexture goes on to fill the new storage.
        texture.Changed = new Rectangle(0, 0, texture.Width, texture.Height);
        if (texture.Source != null)
            FileTextures.Add(texture);
        // One channel is stored but all four read it: a value of 0.5 arrives as (0.5, 0.5, 0.5,
        // 0.5), which is premultiplied white.
        if (format == InternalFormat.R8)
            _gl.TexParameter(Flat, TextureParameterName.TextureSwizzleRgba, [Red, Red, Red, Red]);
    }

    private uint Allocate(InternalFormat format, Texture texture)
    {
        var (layout, type) = format switch
        {
            InternalFormat.R8 => (PixelFormat.Red, PixelType.UnsignedByte),
            InternalFormat.Depth24Stencil8 => (PixelFormat.DepthStencil, PixelType.UnsignedInt248),
            _ => (PixelFormat.Rgba, PixelType.UnsignedByte),
        };
        var handle = _gl.GenTexture();
        Bind(handle);

        // A driver that knows the levels beforehand takes its memory once.
        SetSampling(texture);
        var (width, height) = texture.CopySize;
        // Only reserves memory; the contents are undefined until something is uploaded or drawn.
        // Layout and type must still suit the format, or GL refuses the call.
        _gl.TexImage2D(Flat, 0, format, (uint)width, (uint)height, 0, layout, type, null);
        return handle;
    }

    /// <summary>How many smaller levels the copy has.</summary>
    private static int LevelsOf(Texture texture) =>
        texture is RenderTexture ? 0 : texture.MipLevels - (texture.Copy is { IsHalved: true } ? 1 : 0);

    private void SetSampling(Texture texture)
    {
        var smooth = texture.Filter == TextureFilter.Linear;
        // A halved copy lacks the largest level: of 8 smaller levels it has 7.
        var levels = LevelsOf(texture);
        var enlarged = smooth ? GLEnum.Linear : GLEnum.Nearest;

        // Reading only the nearest level halves the work of a software rasteriser; the bias keeps small sprites crisp.
        var reduced = levels == 0 ? enlarged : smooth ? GLEnum.LinearMipmapNearest : GLEnum.NearestMipmapNearest;
        var wrap = texture.Wrap == TextureWrap.Repeat ? GLEnum.Repeat : GLEnum.ClampToEdge;
        _gl.TexParameter(Flat, TextureParameterName.TextureMagFilter, (int)enlarged);
        _gl.TexParameter(Flat, TextureParameterName.TextureMinFilter, (int)reduced);
        // Without this limit GL would expect levels down to a single pixel and treat a texture
        // that has fewer as incomplete.
        _gl.TexParameter(Flat, TextureParameterName.TextureMaxLevel, levels);
        _gl.TexParameter(Flat, TextureParameterName.TextureLodBias, levels == 0 ? 0f : -0.4f);
        _gl.TexParameter(Flat, TextureParameterName.TextureWrapS, (int)wrap);
        _gl.TexParameter(Flat, TextureParameterName.TextureWrapT, (int)wrap);
        texture.SamplingChanged = false;
    }

    private void UploadPixels(Texture texture)
    {
        if (texture.Source is { } file)
            UploadFile(texture, file);
        else
            UploadChanges(texture);
        // Also reached after a file has failed, so a broken file is not read again at each draw.
        texture.Changed = Rectangle.Empty;
        Uploads++;
    }

    /// <summary>A file that has been damaged or taken away leaves its texture clear.</summary>
    private void UploadFile(Texture texture, PictureFile file)
    {
        var (width, height) = texture.CopySize;
        try
        {
            using var picture = file.Take(texture.Copy!.IsHalved);
            // The storage was sized for the file as it was first seen; another size would not fit
            // it.
            if ((picture[0].Width, picture[0].Height) != (width, height))
                throw new InvalidDataException($"\"{file.Path}\" has been replaced.");
            Upload(0, picture[0]);
            // Stops once the longer side has shrunk to one pixel: at 256 by 64, level 8 is the
            // last, since 256 >> 9 is 0.
            for (var level = 1; level <= LevelsOf(texture) && Math.Max(width, height) >> level > 0; level++)
                Upload(level, picture[level]);
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            Log.Error(error.Message);
            using var clear = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
            clear.Erase(SKColors.Transparent);
            Upload(0, clear);
            // The smaller levels must exist as well, or the reducing filter would read undefined
            // pixels.
            if (LevelsOf(texture) > 0)
                _gl.GenerateMipmap(Flat);
        }

        // GL has read the pixels by the time the call returns, so the bitmap may be disposed right
        // after.
        void Upload(int level, SKBitmap picture) => _gl.TexImage2D(
            Flat, level, InternalFormat.Rgba8, (uint)picture.Width, (uint)picture.Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte,
            (void*)picture.GetPixels());
    }

    /// <summary>In bands, since the pool keeps for good what is rented from it.</summary>
    private void UploadChanges(Texture texture)
    {
        const int BandBytes = 256 << 10;
        var block = texture.Changed;
        var rowLength = block.Width * texture.BytesPerPixel;
        // At 1024 RGBA pixels a row takes 4096 bytes, so 64 rows fit, and a block of 300 rows goes
        // up as four bands of 64 and one of 44. A row longer than a band still goes up alone. The
        // block needs at least one pixel: no width would divide by zero, and no height would make
        // Clamp throw.
        var rowsInBand = Math.Clamp(BandBytes / rowLength, 1, block.Height);
        var rented = ArrayPool<byte>.Shared.Rent(rowLength * rowsInBand);
        for (var first = block.Top; first < block.Bottom; first += rowsInBand)
            UploadRows(texture, Rectangle.FromLTRB(block.Left, first, block.Right, Math.Min(first + rowsInBand, block.Bottom)), rented);
        ArrayPool<byte>.Shared.Return(rented);
        // Once for all bands, since each call rebuilds every smaller level from the largest.
        if (LevelsOf(texture) > 0)
            _gl.GenerateMipmap(Flat);
    }

    private void UploadRows(Texture texture, Rectangle band, byte[] buffer)
    {
        var rowLength = band.Width * texture.BytesPerPixel;
        // The pool may hand out a longer array than was asked for, so only the part in use is
        // taken.
        var pixels = buffer.AsSpan(0, rowLength * band.Height);
        for (var row = 0; row < band.Height; row++)
        {
            // In a texture 100 pixels wide with 4 bytes each, a band at (10, 2) starts at byte (2
            // * 100 + 10) * 4 = 840.
            var start = ((band.Y + row) * texture.Width + band.X) * texture.BytesPerPixel;
            texture.Pixels.Slice(start, rowLength).CopyTo(pixels[(row * rowLength)..]);
        }

        // Done on the rented copy, so the texture's own pixels stay unmultiplied.
        if (texture.Format == TextureFormat.Rgba)
            Premultiplication.Apply(pixels);
        var layout = texture.Format == TextureFormat.Alpha ? PixelFormat.Red : PixelFormat.Rgba;
        // The rows lie without padding, which relies on the unpack alignment of 1 set in the
        // constructor.
        _gl.TexSubImage2D<byte>(Flat, 0, band.X, band.Y, (uint)band.Width, (uint)band.Height, layout, PixelType.UnsignedByte, pixels);
    }

    private uint FramebufferOf(RenderTexture target)
    {
        // Makes sure the colour texture exists, and changes what the selected unit holds.
        BindTexture(target);
        var copy = target.Copy!;
        if (copy.Framebuffer != 0)
            return copy.Framebuffer;

        copy.DepthTexture = Allocate(InternalFormat.Depth24Stencil8, target);
        copy.Framebuffer = _gl.GenFramebuffer();
        // A new framebuffer stays bound here, so callers bind the one they want after this
        // returns.
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, copy.Framebuffer);
        _gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, Flat, copy.Texture, 0);
        _gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment, Flat, copy.DepthTexture, 0);
        return copy.Framebuffer;
    }

    /// <summary>Copies the bound target's colours or depths, since a shader cannot read what it is drawing into.</summary>
    private RenderTexture CopyTarget(ref RenderTexture? copy, bool depth)
    {
        var (width, height) = _targetSize;
        if (copy is null || copy.Width != width || copy.Height != height)
        {
            copy?.DestroyNow();
            copy = new RenderTexture(width, height) { Filter = depth ? TextureFilter.Nearest : TextureFilter.Linear };
            // Created here because BindTexture would choose a colour format for the depths too.
            CreateTexture(copy, depth ? InternalFormat.Depth24Stencil8 : InternalFormat.Rgba8);
        }

        BindTexture(copy);
        // Reads from the framebuffer that is bound for reading, so the target must still be bound;
        // the copy's format decides whether colours or depths are taken.
        _gl.CopyTexSubImage2D(Flat, 0, 0, 0, 0, 0, (uint)width, (uint)height);
        return copy;
    }
}
