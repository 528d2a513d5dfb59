/*
 * Brings GL into the state that one draw asks for, touching only what differs from the draw
 * before. Apply picks the compiled program, hands it its values and gathers the fixed state into a
 * Pipeline, which SetPipeline compares with the last one set. SetFrameValues has to run once per
 * camera, after its target is bound, since it reads the target's size. The clip rectangle also
 * depends on the current view projection. The remembered program and pipeline hold good only after
 * Clear, which sets everything by force and forgets the program.
 */
using System.Drawing;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Turns a draw state into GL state: program, values, blending, depth, stencil and scissor.</summary>
public sealed partial class GraphicsDevice
{
    private static readonly ShaderProperty s_cameraPosition = "_CameraPosition";
    private static readonly ShaderProperty s_cameraClip = "_CameraClip";
    private static readonly ShaderProperty s_targetSize = "_TargetSize";
    private static readonly ShaderProperty s_time = "_Time";
    private static readonly ShaderProperty s_ambientColor = "_AmbientColor";
    private static readonly ShaderProperty s_lightColor = "_LightColor";
    private static readonly ShaderProperty s_lightDirection = "_LightDirection";
    private static readonly ShaderProperty s_clipRect = "_ClipRect";
    private static readonly Vector4 s_noClip = new(-1e9f, -1e9f, 1e9f, 1e9f);

    /// <summary>
    /// A null is stored too, so a shader that gave no program is not compiled again at each draw.
    /// </summary>
    private readonly Dictionary<(Shader, uint Variant, bool Instanced), ShaderProgram?> _programs = [];
    private readonly PropertyBlock _frameValues = new();
    private ShaderProgram? _program;
    private Pipeline _pipeline;

    /// <summary>Compiles what a material needs to be drawn, with the faults in the log.</summary>
    public void Prepare(Material material)
    {
        ProgramFor(material, isMask: false, instanced: false);
        ProgramFor(material, isMask: false, instanced: true);
    }

    /// <summary>False if there is nothing to draw with.</summary>
    private bool Apply(in DrawState state, in Matrix4x4 model, bool instanced)
    {
        var material = state.Material ?? Material.Default;
        // Checked before any GL call, so a refused draw leaves the state as it was.
        if (state.Texture is { IsDestroyed: true } || ProgramFor(material, state.Stencil.Writes, instanced) is not { } program)
            return false;

        if (_program != program)
            _gl.UseProgram(program.Handle);
        _program = program;
        // The shader gets corners instead of a size: a clip at (10, 20) measuring 30 by 40 becomes
        // (10, 20, 40, 60).
        _frameValues.SetVector(s_clipRect, state.Clip is { } c ? new Vector4(c.X, c.Y, c.X + c.Width, c.Y + c.Height) : s_noClip);
        program.SetValues(state, material, _frameValues, _viewProjection, model);

        // A depth test among the draw's own properties wins over the material's.
        var depthTest = state.Properties != null && state.Properties.TryFind(ShaderProperty.DepthTest, out var own)
            ? (DepthTest)own.Vector.X
            : material.DepthTest;
        // A negative determinant turns the triangles' winding round, so the front face must be
        // swapped or the wrong side would be culled. Instances have a matrix each but share one
        // state, so they are never treated as mirrored.
        var mirrored = material.Cull != CullSide.Off && !instanced && model.GetDeterminant() < 0;
        var scissor = state.Clip is { } clip ? ScissorOf(clip) : (Rectangle?)null;
        SetPipeline(
            new Pipeline(state.Blend ?? material.Blend, depthTest, material.DepthWrite, material.Cull, mirrored, state.Stencil, scissor));
        return true;
    }

    private ShaderProgram? ProgramFor(Material material, bool isMask, bool instanced)
    {
        var variant = material.Shader.VariantFor(material, isMask);
        var key = (material.Shader, variant, instanced);
        if (!_programs.TryGetValue(key, out var program))
            _programs[key] = program = ShaderProgram.Compile(this, material.Shader, variant, instanced);
        return program;
    }

    private void SetFrameValues(Camera camera)
    {
        _frameValues.SetVector(s_cameraPosition, new Vector4(camera.Object.Position, 1));
        _frameValues.SetVector(s_cameraClip, new Vector4(camera.NearClip, camera.FarClip, camera.Orthographic ? 1 : 0, 0));
        _frameValues.SetVector(s_targetSize, new Vector4(_targetSize.Width, _targetSize.Height, 0, 0));
        _frameValues.SetFloat(s_time, Time.ForShaders);
        _frameValues.SetColor(s_ambientColor, Lighting.Ambient);
        _frameValues.SetVector(s_lightColor, new Vector4(Lighting.SunColor, 1));
        _frameValues.SetVector(s_lightDirection, new Vector4(Lighting.TowardsSun, 0));
        // Takes away the previous camera's depths; Draw sets this again once the opaque part is
        // drawn, if the camera wants it.
        _frameValues.SetTexture(s_cameraDepth, null);
    }

    private Rectangle ScissorOf(Rect clip)
    {
        var first = ToPixels(new Vector2(clip.X, clip.Y));
        var second = ToPixels(new Vector2(clip.X + clip.Width, clip.Y + clip.Height));
        // The projection may flip an axis, so the corners are sorted again after it.
        var (min, max) = (Vector2.Min(first, second), Vector2.Max(first, second));
        // An empty rectangle lets no pixel through, whereas null would switch the scissor off.
        return clip.Width <= 0 || clip.Height <= 0 ? Rectangle.Empty : Rectangle.FromLTRB((int)min.X, (int)min.Y, (int)max.X, (int)max.Y);
    }

    private Vector2 ToPixels(Vector2 world)
    {
        var clip = Vector4.Transform(world, _viewProjection);
        // Maps -1..1 to 0..1 and holds it inside the target: on a target 800 pixels wide, -0.5
        // becomes 0.25 and so pixel 200, while -3 becomes 0.
        var share = Vector2.Clamp(clip.AsVector2() / clip.W * 0.5f + new Vector2(0.5f), Vector2.Zero, Vector2.One);
        return Vector2.Round(share * new Vector2(_targetSize.Width, _targetSize.Height));
    }

    /// <summary>
    /// Force skips the comparison, for when GL's real state may differ from the remembered one.
    /// </summary>
    private void SetPipeline(in Pipeline wanted, bool force = false)
    {
        if (force || wanted.Blend != _pipeline.Blend)
            SetBlend(wanted.Blend);
        if (force || wanted.DepthTest != _pipeline.DepthTest || wanted.DepthWrite != _pipeline.DepthWrite)
            SetDepth(wanted.DepthTest, wanted.DepthWrite);
        if (force || wanted.Cull != _pipeline.Cull || wanted.Mirrored != _pipeline.Mirrored)
            SetCull(wanted.Cull, wanted.Mirrored);
        if (force || wanted.Stencil != _pipeline.Stencil)
            SetStencil(wanted.Stencil);
        if (force || wanted.Scissor != _pipeline.Scissor)
            SetScissor(wanted.Scissor);
        _pipeline = wanted;
    }

    private void SetBlend(BlendMode mode)
    {
        Switch(EnableCap.Blend, mode != BlendMode.Opaque);
        // The default expects premultiplied colours: half-transparent red (0.5, 0, 0, 0.5) over
        // white gives (1, 0.5, 0.5). Opaque lands there too, but its blending is off. Alpha is
        // blended the same way in each mode.
        var (source, target) = mode switch
        {
            BlendMode.Additive => (BlendingFactor.One, BlendingFactor.One),
            BlendMode.Multiply => (BlendingFactor.DstColor, BlendingFactor.OneMinusSrcAlpha),
            BlendMode.Screen => (BlendingFactor.One, BlendingFactor.OneMinusSrcColor),
            _ => (BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha),
        };
        _gl.BlendFuncSeparate(source, target, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
    }

    private void SetDepth(DepthTest test, bool write)
    {
        // GL writes no depth while its test is off. Its functions are numbered in the same order as ours.
        var passesAll = test is <= DepthTest.Off or >= DepthTest.Always;
        // A draw that passes everything but writes depth still needs the test on, with the
        // function Always.
        Switch(EnableCap.DepthTest, write || !passesAll);
        _gl.DepthFunc(passesAll ? DepthFunction.Always : DepthFunction.Never + (test - DepthTest.Never));
        _gl.DepthMask(write);
    }

    private void SetCull(CullSide side, bool mirrored)
    {
        Switch(EnableCap.CullFace, side != CullSide.Off);
        _gl.CullFace(side == CullSide.Front ? TriangleFace.Front : TriangleFace.Back);
        // Clockwise triangles are the front here, contrary to GL's own default.
        _gl.FrontFace(mirrored ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
    }

    private void SetStencil(StencilState stencil)
    {
        Switch(EnableCap.StencilTest, stencil.Action != StencilAction.None);
        // Pixels pass only where the stencil equals the draw's depth, and only passing ones change
        // it. A mask at depth 0 that increments leaves 1 behind, so what is drawn at depth 1 shows
        // only inside it. Decrementing at depth 1 takes the mask away again.
        _gl.StencilFunc(StencilFunction.Equal, stencil.Depth, byte.MaxValue);
        _gl.StencilOp(StencilOp.Keep, StencilOp.Keep, stencil.Action switch
        {
            StencilAction.Increment => StencilOp.Incr,
            StencilAction.Decrement => StencilOp.Decr,
            _ => StencilOp.Keep,
        });
        // The colour mask travels with the stencil state, so a mask can mark its shape without
        // being seen.
        var shown = !stencil.HidesColor;
        _gl.ColorMask(shown, shown, shown, shown);
    }

    private void SetScissor(Rectangle? scissor)
    {
        Switch(EnableCap.ScissorTest, scissor != null);
        if (scissor is { } box)
            _gl.Scissor(box.X, box.Y, (uint)box.Width, (uint)box.Height);
    }

    private void Switch(EnableCap capability, bool on)
    {
        if (on)
            _gl.Enable(capability);
        else
            _gl.Disable(capability);
    }

    /// <summary>
    /// Being a record, it is copied with single fields changed, as DrawEffect and Enlarge do, and
    /// the rest stays as it was last set.
    /// </summary>
    private readonly record struct Pipeline(
        BlendMode Blend, DepthTest DepthTest, bool DepthWrite, CullSide Cull, bool Mirrored, StencilState Stencil, Rectangle? Scissor);
}
