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

    public long BudgetBytes { get; set; } = 192 << 20;

    public void Add(Texture texture)
    {
        if (!_textures.Contains(texture))
            _textures.Add(texture);
    }

    /// <summary>Call it after a frame's draws.</summary>
    public void Trim()
    {
        _textures.RemoveAll(static texture => texture.Copy == null || texture.Source == null);
        var (bytes, oldest) = (0L, default(Texture));
        foreach (var texture in _textures)
        {
            bytes += texture.CopySize.Width * texture.CopySize.Height * texture.BytesPerPixel;
            if (texture.Copy!.LastDrawn < (oldest?.Copy!.LastDrawn ?? Time.RealNow - KeptSeconds))
                oldest = texture;
        }

        if (bytes <= BudgetBytes || oldest == null)
            return;

        oldest.Copy!.Retire();
        (oldest.Copy, oldest.IsSeenClosely) = (null, null);
        Trim();
    }
}
