/*
 * Builds a GL program from the two stages of a shader and feeds it the values it reads. Compile
 * attaches and links the stages, and only a linked program reaches the constructor, which asks GL
 * for the active uniforms and lists them with their types, defaults and texture units. For a draw,
 * SetValues finds a value for each listed uniform through Resolve and passes it to Set, which
 * leaves out numbers equal to the last ones sent. GL sets uniforms on the program in use, so
 * Handle must be current when SetValues is called.
 */
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>One compiled variant of a shader. It knows the values it reads and what they were last set to.</summary>
internal sealed unsafe partial class ShaderProgram
{
    private readonly GraphicsDevice _device;
    private readonly GL _gl;
    private readonly List<Uniform> _uniforms = [];
    private readonly int _viewProjection;
    private readonly int _model;
    private Matrix4x4 _lastViewProjection, _lastModel;

    private ShaderProgram(GraphicsDevice device, Shader shader, uint handle)
    {
        _device = device;
        _gl = device.Gl;
        Handle = handle;
        // The location is -1 if the linked program does not use the matrix, and GL ignores what is
        // set there.
        _viewProjection = _gl.GetUniformLocation(handle, "_ViewProjection");
        _model = _gl.GetUniformLocation(handle, "_Model");

        var textureUnits = 0;
        for (var i = 0u; i < _gl.GetProgram(handle, ProgramPropertyARB.ActiveUniforms); i++)
        {
            var declared = _gl.GetActiveUniform(handle, i, out var length, out var type);
            var location = _gl.GetUniformLocation(handle, declared);
            // GL reports an array by its first element, so "_Heights[0]" has to be looked up as
            // "_Heights".
            ShaderProperty name = declared.Replace("[0]", "");
            // A single matrix counts as an array of length 1, since its 16 numbers do not fit the
            // vector of a value and come from a float array too. Length 0 marks what fits one
            // vector.
            var isArray = declared.EndsWith(']') || type == UniformType.FloatMat4;
            if (location != _viewProjection && location != _model)
                _uniforms.Add(new Uniform(name, location, type, isArray ? length : 0, shader.DefaultOf(name), textureUnits));
            // Each sampler has a unit of its own, the first 0, the next 1. Other uniforms carry
            // the number as well, but it is not read for them.
            if (type == UniformType.Sampler2D)
                textureUnits++;
        }
    }

    public uint Handle { get; }

    /// <summary>Null, with the compiler's words in the log, if the shader is faulty.</summary>
    public static ShaderProgram? Compile(GraphicsDevice device, Shader shader, uint variant, bool instanced)
    {
        var gl = device.Gl;
        var handle = gl.CreateProgram();
        var messages = Attach(gl, handle, ShaderType.VertexShader, shader.StageSource("VERTEX", variant, instanced))
            + Attach(gl, handle, ShaderType.FragmentShader, shader.StageSource("FRAGMENT", variant, instanced));
        gl.LinkProgram(handle);
        // Linking fails if either stage did not compile, so this one check covers both.
        if (gl.GetProgram(handle, ProgramPropertyARB.LinkStatus) != 0)
            return new ShaderProgram(device, shader, handle);

        var place = shader.File == null ? "" : $"{shader.File}({(FirstLine().Match(messages) is { Success: true } line ? line.Groups[1].Value : "1")}): ";
        Log.Error($"{place}The shader \"{shader.Name}\" does not compile:\n{messages}{gl.GetProgramInfoLog(handle)}");
        gl.DeleteProgram(handle);
        return null;
    }

    /// <summary>
    /// Each value comes from the first that has it: the block, the material, the frame, the global values, its declaration.
    /// </summary>
    public void SetValues(in DrawState state, Material material, ShaderValues frame, Matrix4x4 viewProjection, Matrix4x4 model)
    {
        Set(_viewProjection, viewProjection, ref _lastViewProjection);
        Set(_model, model, ref _lastModel);
        foreach (var uniform in _uniforms)
            Set(uniform, Resolve(uniform, state, material, frame));
    }

    private static ShaderValues.Value Resolve(Uniform uniform, in DrawState state, Material material, ShaderValues frame)
    {
        var name = uniform.Name;
        if (state.Properties != null && state.Properties.TryFind(name, out var value))
            return value;
        // The draw's own texture goes before the material's, but a property block still overrides
        // it.
        if (name == ShaderProperty.MainTexture && state.Texture != null)
            return new ShaderValues.Value(name, default, state.Texture);
        if (name == ShaderProperty.MainTextureSize && state.Texture != null)
            return new ShaderValues.Value(name, new Vector4(state.Texture.Size, 0, 0), null);
        if (material.TryFind(name, out value) || frame.TryFind(name, out value) || ShaderGlobals.Values.TryFind(name, out value))
            return value;

        // A default has numbers only. Without a reference, a sampler gets the white texture and an
        // array gets zeros.
        return new ShaderValues.Value(name, uniform.Default, null);
    }

    /// <summary>Drivers write "0:12(5): error" or "0(12) : error".</summary>
    [GeneratedRegex(@"\b0[:(](\d+)")]
    private static partial Regex FirstLine();

    private static string Attach(GL gl, uint program, ShaderType type, string source)
    {
        var stage = gl.CreateShader(type);
        gl.ShaderSource(stage, source);
        gl.CompileShader(stage);
        gl.AttachShader(program, stage);
        var messages = gl.GetShaderInfoLog(stage);
        // GL only marks an attached stage for deletion and keeps it until the program lets go of
        // it.
        gl.DeleteShader(stage);
        return messages;
    }

    /// <summary>Both are zero at first, as GL has them.</summary>
    private void Set(int location, Matrix4x4 matrix, ref Matrix4x4 last)
    {
        // The numbers go untransposed: GL reads the rows as columns, so matrix times column vector
        // in the shader equals row vector times matrix here.
        if (last != matrix)
            _gl.UniformMatrix4(location, 1, false, (float*)&matrix);
        last = matrix;
    }

    private void Set(Uniform uniform, in ShaderValues.Value value)
    {
        if (uniform.Type == UniformType.Sampler2D)
        {
            // For a sampler, Last only marks that it has been given its unit, which the program
            // remembers. The texture is bound at each call, because the units are shared by all
            // programs.
            if (uniform.Last is null)
                _gl.Uniform1(uniform.Location, uniform.TextureUnit);
            uniform.Last = default(ShaderValues.Value);
            _device.SelectUnit(uniform.TextureUnit);
            // A missing or destroyed texture, or a reference of another type, is drawn as white.
            _device.BindTexture(value.Reference is Texture { IsDestroyed: false } texture ? texture : Texture.White);
            return;
        }

        // A program keeps its uniforms while others are in use, so an equal value need not be sent
        // again. Last is null before the first call, so the first value goes out even if it is
        // zero.
        if (uniform.Last == value)
            return;

        uniform.Last = value;
        if (uniform.Length == 0)
        {
            // Of the four numbers GL reads as many as the type has, two for a FloatVec2.
            var vector = value.Vector;
            SetNumbers(uniform, 1, (float*)&vector);
            return;
        }

        // What the given array leaves out is zero, not what an earlier draw left there.
        const int FloatsPerElementAtMost = 16;
        // Made once, with room for the largest element, a matrix. The elements lie close together:
        // three FloatVec2 have room for 48 numbers, of which GL reads the first 6.
        var numbers = uniform.Numbers ??= new float[uniform.Length * FloatsPerElementAtMost];
        // If the reference is no float array, the span is empty and zeros are sent.
        var given = (value.Reference as float[]).AsSpan();
        Array.Clear(numbers);
        given[..Math.Min(given.Length, numbers.Length)].CopyTo(numbers);
        fixed (float* first = numbers)
            SetNumbers(uniform, (uint)uniform.Length, first);
    }

    /// <summary>
    /// The count is in elements, not in floats. Types without a case here are left as they are in
    /// the program.
    /// </summary>
    private void SetNumbers(Uniform uniform, uint count, float* numbers)
    {
        switch (uniform.Type)
        {
            case UniformType.Float or UniformType.Bool:
                _gl.Uniform1(uniform.Location, count, numbers);
                break;
            case UniformType.FloatVec2:
                _gl.Uniform2(uniform.Location, count, numbers);
                break;
            case UniformType.FloatVec3:
                _gl.Uniform3(uniform.Location, count, numbers);
                break;
            case UniformType.FloatVec4:
                _gl.Uniform4(uniform.Location, count, numbers);
                break;
            case UniformType.FloatMat4:
                _gl.UniformMatrix4(uniform.Location, count, false, numbers);
                break;
            case UniformType.Int:
                // GL does not take floats for an integer uniform, so each is cut to a whole
                // number, 2.7 to 2, and set by itself. The elements of an array have successive
                // locations.
                for (var i = 0; i < count; i++)
                    _gl.Uniform1(uniform.Location + i, (int)numbers[i]);
                break;
        }
    }

    /// <summary>A value that the program reads. Only arrays and matrices have a length.</summary>
    private sealed record Uniform(ShaderProperty Name, int Location, UniformType Type, int Length, Vector4 Default, int TextureUnit)
    {
        public ShaderValues.Value? Last { get; set; }

        public float[]? Numbers { get; set; }
    }
}
