namespace Engine;

/// <summary>What a texture stores for each pixel.</summary>
public enum TextureFormat
{
    /// <summary>Four bytes with straight alpha. Shaders get them premultiplied.</summary>
    Rgba,

    /// <summary>One byte, which shaders get in all four channels: white with that coverage.</summary>
    Alpha,
}

/// <summary>How a texture is read between its pixels.</summary>
public enum TextureFilter
{
    Linear,
    Nearest,
}

/// <summary>How a texture is read beyond its edges.</summary>
public enum TextureWrap
{
    Clamp,
    Repeat,
}
