namespace Engine;

/// <summary>
/// The textures on the graphics card that can be read again from their files. Beyond a budget, those that have been out of sight the
/// longest leave it.
/// </summary>
internal sealed class FileTextures
{
    /// <summary>What was drawn so lately stays whatever the budget says, or a crowded scene would be decoded again and again.</summary>
    private const double KeptSeconds = 2;

    private readonly List<Texture> _textures = [];

    /// <summary>Copies whose textures went with an earlier run of the program.</summary>
    private readonly Dictionary<(string Path, DateTime Written, int MipLevels), (GpuCopy Copy, long Bytes)> _spares = [];

    private long _spareBytes;

    public long BudgetBytes { get; set; } = 192 << 20;

    public void Add(Texture texture)
    {
        if (!_textures.Contains(texture))
            _textures.Add(texture);
    }

    /// <summary>The program begins anew, and will want most of the files again.</summary>
    public void SetAside()
    {
        foreach (var texture in _textures)
        {
            if (texture is not { Copy: { } copy, Source: { } file, Changed.IsEmpty: true })
                continue;

            var bytes = SizeOf(texture);
            texture.Copy = null;
            if (_spares.TryAdd((file.Path, file.Written, texture.MipLevels), (copy, bytes)))
                _spareBytes += bytes;
            else
                copy.Retire();
        }

        _textures.Clear();
    }

    /// <summary>Gives a texture the copy that its file has from an earlier run, if there is one.</summary>
    public bool Reuse(Texture texture)
    {
        if (texture.Source is not { } file || !_spares.Remove((file.Path, file.Written, texture.MipLevels), out var spare))
            return false;

        _spareBytes -= spare.Bytes;
        if (spare.Copy.IsHalved && texture.IsSeenClosely != false)
        {
            spare.Copy.Retire();
            return false;
        }

        // Loading it has had its file read ahead, in vain.
        file.Drop();
        (texture.Copy, texture.SamplingChanged, texture.Changed) = (spare.Copy, true, default);
        Add(texture);
        return true;
    }

    /// <summary>Call it after a frame's draws.</summary>
    public void Trim()
    {
        _textures.RemoveAll(static texture => texture.Copy == null || texture.Source == null);
        var (bytes, oldest) = (_spareBytes, default(Texture));
        foreach (var texture in _textures)
        {
            bytes += SizeOf(texture);
            if (texture.Copy!.LastDrawn < (oldest?.Copy!.LastDrawn ?? Time.RealNow - KeptSeconds))
                oldest = texture;
        }

        if (bytes <= BudgetBytes || (oldest == null && _spares.Count == 0))
            return;

        if (_spares.Count > 0)
        {
            DropSpare();
        }
        else
        {
            oldest!.Copy!.Retire();
            (oldest.Copy, oldest.IsSeenClosely) = (null, null);
        }

        Trim();
    }

    private void DropSpare()
    {
        var (file, spare) = _spares.First();
        _spares.Remove(file);
        _spareBytes -= spare.Bytes;
        spare.Copy.Retire();
    }

    /// <summary>The smaller levels take a third more.</summary>
    private static long SizeOf(Texture texture)
    {
        var largest = (long)texture.CopySize.Width * texture.CopySize.Height * texture.BytesPerPixel;
        return texture.MipLevels > 0 ? largest * 4 / 3 : largest;
    }
}
