/*
 * Draws the swarm with plain GL calls, as the measure for the engine. The constructor builds the
 * shader program, the vertex layout and the indices once; Frame refills the corners on the
 * processor, uploads them whole and draws them with one call. Attach needs the program to exist,
 * and Describe works on whichever vertex array and buffer are bound, so the order of calls in the
 * constructor matters.
 */
using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Benchmarks;

/// <summary>The swarm without an engine: one loop writes the quads into one buffer, and one call draws it over fixed indices.</summary>
internal sealed unsafe class HandWrittenSprites
{
    /// <summary>
    /// Positions come in pixels from the bottom left: 0 becomes -1, half the size 0 and the full
    /// size 1 in clip space.
    /// </summary>
    private const string VertexShader = """
        #version 330 core
        uniform vec2 size;
        layout(location = 0) in vec2 position;
        layout(location = 1) in vec2 coordinates;
        layout(location = 2) in vec4 color;
        out vec2 uv;
        out vec4 tint;
        void main() { gl_Position = vec4(position / size * 2.0 - 1.0, 0.0, 1.0); uv = coordinates; tint = color; }
        """;

    private const string FragmentShader = """
        #version 330 core
        uniform sampler2D atlas;
        in vec2 uv;
        in vec4 tint;
        out vec4 result;
        void main() { result = texture(atlas, uv) * tint; }
        """;

    private readonly GL _gl;
    private readonly SpriteSwarm _swarm;
    private readonly Corner[] _corners = new Corner[SpriteSwarm.Count * 4];
    private readonly uint _program;
    private readonly uint _vertexArray;
    private readonly uint _buffer;

    public HandWrittenSprites(GL gl, SpriteSwarm swarm)
    {
        (_gl, _swarm) = (gl, swarm);
        _program = gl.CreateProgram();
        Attach(ShaderType.VertexShader, VertexShader);
        Attach(ShaderType.FragmentShader, FragmentShader);
        gl.LinkProgram(_program);
        gl.UseProgram(_program);
        // A uniform is set on the program in use, so UseProgram comes first. It is set only here,
        // and the screen's size at construction therefore holds for all frames.
        gl.Uniform2(gl.GetUniformLocation(_program, "size"), Screen.Size);

        gl.BindVertexArray(_vertexArray = gl.GenVertexArray());
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer = gl.GenBuffer());
        // The offsets follow the fields of Corner: two floats at 0, two more at 8, and four bytes
        // of colour at 16.
        Describe(0, 2, VertexAttribPointerType.Float, 0);
        Describe(1, 2, VertexAttribPointerType.Float, 8);
        Describe(2, 4, VertexAttribPointerType.UnsignedByte, 16);

        int[] pattern = [0, 1, 2, 0, 2, 3];
        // Six indices for four corners. Index 7 belongs to sprite 7 / 6 = 1 and gives 1 * 4 +
        // pattern[1] = 5, the second corner of the second sprite.
        var indices = Enumerable.Range(0, SpriteSwarm.Count * 6).Select(i => i / 6 * 4 + pattern[i % 6]).ToArray();
        // The vertex array remembers this binding, which is why Frame binds only the array and not
        // the indices.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, gl.GenBuffer());
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, indices, BufferUsageARB.StaticDraw);
    }

    /// <summary>Draws a frame and gives its milliseconds.</summary>
    public double Frame(GraphicsDevice device)
    {
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < SpriteSwarm.Count; i++)
        {
            var (place, sprite, tint) = (_swarm.PlaceOf(i), _swarm.Sprites[i], _swarm.Tints[i]);
            var quad = _corners.AsSpan(i * 4, 4);
            // Bottom left, top left, top right, bottom right: the index pattern relies on this
            // order to make two triangles that share the diagonal from 0 to 2.
            quad[0] = new Corner(place, sprite.UvMin, tint);
            quad[1] = new Corner(place + new Vector2(0, SpriteSwarm.Side), new Vector2(sprite.UvMin.X, sprite.UvMax.Y), tint);
            quad[2] = new Corner(place + new Vector2(SpriteSwarm.Side), sprite.UvMax, tint);
            quad[3] = new Corner(place + new Vector2(SpriteSwarm.Side, 0), new Vector2(sprite.UvMax.X, sprite.UvMin.Y), tint);
        }

        // The engine draws in the same context between two calls, so the state needed here is set
        // again in each frame.
        _gl.Disable(EnableCap.DepthTest);
        _gl.Enable(EnableCap.Blend);
        // This blending takes colours as already multiplied by their alpha.
        _gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        _gl.Clear(ClearBufferMask.ColorBufferBit);
        _gl.UseProgram(_program);
        device.BindTexture(_swarm.Atlas);
        _gl.BindVertexArray(_vertexArray);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        // Giving the buffer new contents as a whole lets the driver hand out fresh storage instead
        // of waiting for an earlier draw.
        _gl.BufferData<Corner>(BufferTargetARB.ArrayBuffer, _corners, BufferUsageARB.StreamDraw);
        _gl.DrawElements(PrimitiveType.Triangles, SpriteSwarm.Count * 6, DrawElementsType.UnsignedInt, null);
        // Without waiting here, the time would cover only the issuing of the commands and not the
        // drawing.
        _gl.Finish();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    private void Attach(ShaderType type, string source)
    {
        var stage = _gl.CreateShader(type);
        _gl.ShaderSource(stage, source);
        _gl.CompileShader(stage);
        _gl.AttachShader(_program, stage);
    }

    private void Describe(uint attribute, int size, VertexAttribPointerType type, int offset)
    {
        _gl.EnableVertexAttribArray(attribute);
        // Only the bytes are normalised, so that 255 reaches the shader as 1.0. The last argument
        // is an offset into the bound buffer, not an address.
        _gl.VertexAttribPointer(attribute, size, type, type == VertexAttribPointerType.UnsignedByte, (uint)sizeof(Corner), (void*)offset);
    }

    /// <summary>
    /// Uploaded as it lies in memory, so a change of its fields must be matched by the offsets
    /// given to Describe.
    /// </summary>
    private readonly record struct Corner(Vector2 Position, Vector2 Uv, Color32 Tint);
}
