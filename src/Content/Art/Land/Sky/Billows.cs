using SkiaSharp;

namespace Content;

/// <summary>Soft balls that melt into each other, lit like everything else: the stuff of clouds, fog, smoke and dust.</summary>
/// <param name="balls">Each is x, y (down), how far it stands out towards the viewer, and its radius, in pixels.</param>
public sealed class Billows(Vector4[] balls)
{
    /// <summary>How far a point lies inside the outline, how high the surface is there, and its light from 0 to 1.</summary>
    public (float Inside, float Height, float Light) At(Vector2 point, float melting)
    {
        var (inside, height, normal, weights) = (float.MinValue, 0f, Vector3.Zero, 1e-20f);
        foreach (var ball in balls)
        {
            var offset = (point - ball.AsVector2()) / ball.W;
            if (offset.LengthSquared() > 1.3f)
                continue;
            var front = MathF.Sqrt(Math.Max(0, 1 - offset.LengthSquared()));
            var weight = MathF.Exp((ball.Z + front * ball.W) / melting) * Noise.Step(1.3f, 0.8f, offset.LengthSquared());
            inside = Math.Max(inside, (1 - offset.Length()) * ball.W);
            height += (ball.Z + front * ball.W) * weight;
            normal += new Vector3(offset, front) * weight;
            weights += weight;
        }

        return (inside, height / weights, Noise.Step(-0.45f, 0.95f, Vector3.Dot(normal / weights, Colours.Sun)));
    }

    public SKBitmap Draw(int width, int height, SKColor shade, float softness, int seed) => Raster.Of(width, height, (x, y) =>
    {
        var (u, v) = (x * 14f / width, y * 14f / width);
        var ruffle = new Vector2(Noise.Fractal(u, v, 3, seed), Noise.Fractal(u, v, 3, seed + 5)) - new Vector2(0.5f);
        var (inside, _, light) = At(new Vector2(x, y) + ruffle * (width / 36f), width / 70f);
        return new(Vector3.Lerp(Surface.ToVector(shade), new(1, 0.995f, 0.97f), light), Noise.Step(0, softness, inside));
    });
}
