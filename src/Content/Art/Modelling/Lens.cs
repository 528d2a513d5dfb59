using SkiaSharp;

namespace Content;

/// <summary>How a model is seen and lit. The defaults are the game's own view and daylight.</summary>
public sealed record Lens(float PixelsPerUnit)
{
    /// <summary>The degrees by which the game's camera looks down. It looks along +z and never turns.</summary>
    public const float GamePitch = 45;

    /// <summary>The yaw of a city's grid: its x runs to the upper right of the screen, its z to the upper left.</summary>
    public const float CityYaw = -45;

    /// <summary>Lower for portraits.</summary>
    public float Pitch { get; init; } = GamePitch;

    /// <summary>The pixels to draw, counted from the model's origin with y down; by default the model and its shadow.</summary>
    public SKRectI? Frame { get; init; }

    /// <summary>Samples along each side of a pixel.</summary>
    public int Samples { get; init; } = 2;

    /// <summary>The width in pixels of the line around the whole.</summary>
    public float Outline { get; init; } = 1;

    /// <summary>The strength, 0 to 1, of the lines between parts and of the light on edges.</summary>
    public float InnerLines { get; init; } = 0.6f;

    /// <summary>The opacity of the shadow on the ground; 0 for none.</summary>
    public float GroundShadow { get; init; } = 0.4f;

    /// <summary>The radius in pixels over which the edges of shadows fade.</summary>
    public float Softness { get; init; } = 1.8f;

    /// <summary>How far, in pixels, corners darken; 0 for not at all.</summary>
    public float Occlusion { get; init; } = 12;

    /// <summary>The direction towards the sun.</summary>
    public Vector3 Sun { get; init; } = Vector3.Normalize(new(-0.62f, 0.77f, -0.16f));

    public Vector3 SunColour { get; init; } = new(0.56f, 0.47f, 0.27f);

    public Vector3 SkyColour { get; init; } = new(0.64f, 0.66f, 0.78f);

    /// <summary>Whether the mask is drawn too.</summary>
    public bool Mask { get; init; }

    /// <summary>Changes the lit colour of a spot: haze in the distance, for one.</summary>
    public SurfacePaint? Atmosphere { get; init; }

    /// <summary>A point of the model in pixels from the origin, y down; z is its depth, in pixels too.</summary>
    public Vector3 Project(Vector3 point) => Vector3.Transform(point, View);

    internal Matrix4x4 View
    {
        get
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Pitch));
            return new Matrix4x4(1, 0, 0, 0, 0, -cos, -sin, 0, 0, -sin, cos, 0, 0, 0, 0, 1) * Matrix4x4.CreateScale(PixelsPerUnit);
        }
    }

    /// <summary>Draws a model. Any number of threads may do so at once.</summary>
    public ModelPicture Draw(Model model)
    {
        using var renderer = new ModelRenderer(model, this);
        return renderer.Draw();
    }
}
