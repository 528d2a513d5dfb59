/*
 * Wraps renting and returning so that a texture lent through Get stays in a set until Release
 * takes it out, which lets ReleaseAll return the rest.
 */
namespace Client;

/// <summary>Lends textures of the engine's pool, and knows which are out.</summary>
public sealed class RenderTextureCapture : IDisposable
{
    private readonly HashSet<RenderTexture> m_lent = [];

    public RenderTexture Get(int width, int height, string name)
    {
        var texture = RenderTexture.Rent(width, height);
        texture.Name = name;
        m_lent.Add(texture);
        return texture;
    }

    public void Release(RenderTexture? rt)
    {
        if (rt != null && !m_lent.Remove(rt))
            throw new ArgumentException($"Attempting to remove a RenderTexture that was not allocated: {rt}");

        RenderTexture.Return(rt);
    }

    /// <summary>
    /// Walks a copy, because Release removes from the set.
    /// </summary>
    public void ReleaseAll() => m_lent.ToList().ForEach(Release);

    public void Dispose() => ReleaseAll();
}
