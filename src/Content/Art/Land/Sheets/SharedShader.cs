using SkiaSharp;

namespace Content;

/// <summary>Runs the part of a game shader between its "// shared" marks in a picture, so that a sheet shows what the game draws.</summary>
internal static class SharedShader
{
    /// <summary>Each of <paramref name="textures"/> becomes a function "readNAME" of coordinates from 0 to 1.</summary>
    public static SKRuntimeEffect Compile(Workspace workspace, string shader, string[] textures, string main)
    {
        var source = File.ReadAllText(Path.Combine(workspace.Assets, "materials", $"{shader}.glsl"));
        var shared = "// " + source.Split("// shared:")[1];
        var readers = textures.Select(name => $"uniform shader _{name}; vec4 read{name}(vec2 at) {{ return _{name}.eval(at); }}\n");
        return SKRuntimeEffect.CreateShader(string.Concat(readers) + shared + main, out var errors)
            ?? throw new InvalidOperationException($"{shader}.glsl: {errors}");
    }

    /// <summary>A built texture that repeats, shrunk to the <paramref name="pixels"/> that it will cover.</summary>
    public static SKShader Texture(Workspace workspace, string name, float pixels = float.MaxValue)
    {
        using var whole = SKBitmap.Decode(Path.Combine(workspace.Output, "textures", $"{name}.png"));
        var side = (int)Math.Min(whole.Width, pixels);
        using var shrunk = whole.Resize(new SKSizeI(side, side), Pictures.Smooth);
        return Upright(shrunk, SKShaderTileMode.Repeat);
    }

    /// <summary>A picture between the coordinates 0 and 1, which start at its bottom left.</summary>
    public static SKShader Upright(SKBitmap picture, SKShaderTileMode beyond) => picture.ToShader(beyond, beyond,
        new SKSamplingOptions(SKFilterMode.Linear), SKMatrix.CreateScaleTranslation(1f / picture.Width, -1f / picture.Height, 0, 1));
}
