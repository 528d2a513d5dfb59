namespace Engine;

/// <summary>The picture of particles and trails that name none: white, fading from the middle.</summary>
internal static class SoftDot
{
    private const int Side = 64;

    public static Sprite Sprite { get; } = Create();

    private static Sprite Create()
    {
        var texture = new Texture(Side, Side, TextureFormat.Alpha) { Name = "soft dot" };
        var pixels = texture.EditPixels();
        var middle = new Vector2((Side - 1) / 2f);
        for (var i = 0; i < pixels.Length; i++)
        {
            var distance = Vector2.Distance(new Vector2(i % Side, i / Side), middle) / middle.X;
            pixels[i] = (byte)(255 * Ease.InOutSine.Apply(1 - distance));
        }
        return new Sprite(texture);
    }
}
