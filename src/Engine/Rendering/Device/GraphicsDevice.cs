using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws prepared frames with one OpenGL 3.3 context. Every GL call of the engine is made from here, on the main thread.</summary>
public sealed unsafe partial class GraphicsDevice : IDisposable
{
    private static readonly ShaderProperty s_cameraDepth = "_CameraDepthTexture";

    private readonly GL _gl;
    private readonly GpuCopy _stream;
    private readonly uint _instanceBuffer;
    private readonly CloseLook _closeLook = new();
    private readonly Queue<nint> _unfinishedFrames = [];
    private (int Width, int Height) _screenSize = (1, 1);
    private (int Width, int Height) _targetSize;
    private Matrix4x4 _viewProjection;

    /// <summary>Takes over a context that is current and has a depth and a stencil buffer.</summary>
    public GraphicsDevice(GL gl)
    {
        _gl = gl;
        _stream = CreateVertexArray();
        _instanceBuffer = gl.GenBuffer();
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.VertexAttrib3(NormalAttribute, 0f, 1f, 0f);
        gl.Disable(EnableCap.Dither);
        GameLoop.Resetting += FileTextures.SetAside;
        Current = this;
    }

    /// <summary>The device of the open window. Without one, everything works but nothing is drawn.</summary>
    public static GraphicsDevice? Current { get; private set; }

    /// <summary>Draw calls since the device was made.</summary>
    public long DrawCalls { get; private set; }

    /// <summary>Transfers of pixels or geometry to the graphics card since the device was made.</summary>
    public long Uploads { get; private set; }

    /// <summary>How much the textures that can be read again from their files may take on the graphics card.</summary>
    public long TextureBudget
    {
        get => FileTextures.BudgetBytes;
        set => FileTextures.BudgetBytes = value;
    }

    internal GL Gl => _gl;

    /// <summary>Draws what <see cref="FrameRenderer.Prepare"/> has collected. The size is the window's, in its true pixels.</summary>
    public void DrawFrame(int pixelWidth, int pixelHeight)
    {
        _screenSize = (Math.Max(1, pixelWidth), Math.Max(1, pixelHeight));
        AwaitEarlierFrames();
        FreeUnused();
        MakeWaitingCopies();
        if (!FrameRenderer.CoversScreen)
        {
            BindTarget(null);
            Clear(ClearMode.Color, Color.Black);
        }

        foreach (var camera in FrameRenderer.Prepared)
            Draw(camera);
        BindTarget(null);
        _unfinishedFrames.Enqueue(_gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None));
        FileTextures.Trim();
    }

    /// <summary>Draws one camera outside the frame. A hidden window draws nothing else, so this frees what is no longer needed too.</summary>
    internal void DrawAtOnce(Camera camera)
    {
        FreeUnused();
        Draw(camera);
        FileTextures.Trim();
    }

    /// <summary>The picture of the last <see cref="DrawFrame"/>. Call it before the window's buffers are swapped.</summary>
    public Texture ReadScreen()
    {
        var picture = Read(null);
        var pixels = picture.EditPixels();
        for (var alpha = 3; alpha < pixels.Length; alpha += 4)
            pixels[alpha] = byte.MaxValue;
        return picture;
    }

    /// <summary>Waits until everything that was asked for has been drawn.</summary>
    public void Finish() => _gl.Finish();

    /// <summary>Lets go of the context, whose end frees all GL objects. Textures and meshes are uploaded anew by the next device.</summary>
    public void Dispose()
    {
        if (Current == this)
            Current = null;
        GameLoop.Resetting -= FileTextures.SetAside;
    }

    internal Texture Read(RenderTexture? source)
    {
        MakeWaitingCopies();
        BindTarget(source);
        var picture = new Texture(_targetSize.Width, _targetSize.Height) { Name = source?.Name ?? "screen" };
        var pixels = picture.EditPixels();
        _gl.ReadPixels(0, 0, (uint)picture.Width, (uint)picture.Height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        if (source != null)
            Premultiplication.Undo(pixels);
        BindTarget(null);
        return picture;
    }

    /// <summary>
    /// Without a screen to wait for, a driver that draws in software takes in up to sixty frames that it has not drawn, and gigabytes.
    /// </summary>
    private void AwaitEarlierFrames()
    {
        const int MostUnfinished = 1;
        const ulong PatienceNanoseconds = 1_000_000_000;
        while (_unfinishedFrames.Count > MostUnfinished)
        {
            var frame = _unfinishedFrames.Dequeue();
            _gl.ClientWaitSync(frame, SyncObjectMask.Bit, PatienceNanoseconds);
            _gl.DeleteSync(frame);
        }
    }

    private void FreeUnused()
    {
        DeleteRetired();
        PictureFile.DropUndrawn();
    }

    private void Draw(Camera camera)
    {
        if (camera.TargetTexture is { IsDestroyed: true })
            return;

        MakeWaitingCopies();
        var coarse = IsEnlarged(camera) ? RentCoarse() : null;
        BindTarget(coarse ?? camera.TargetTexture);
        Clear(camera.Clear, camera.Background);
        SetFrameValues(camera);

        var list = camera.DrawList;
        _viewProjection = list.ViewProjection;
        _closeLook.Take(list, new Vector2(_targetSize.Width, _targetSize.Height));
        UploadStream(list);
        DrawRange(list, list.Draws[..list.OpaqueDraws]);
        if (camera.DepthTexture)
            _frameValues.SetTexture(s_cameraDepth, CopyTarget(ref _depthCopy, depth: true));
        DrawRange(list, list.Draws[list.OpaqueDraws..]);

        foreach (var material in camera.EffectMaterials)
            DrawEffect(material, camera.EffectQuad);
        if (coarse != null)
            Enlarge(coarse);
    }

    /// <summary>A camera that draws over others must leave their picture as it is.</summary>
    private bool IsEnlarged(Camera camera) =>
        camera is { IsCoarse: true, TargetTexture: null, Clear: ClearMode.Color } && Screen.DisplayScale > 1;

    private RenderTexture RentCoarse() => RenderTexture.Rent(
        (int)MathF.Ceiling(_screenSize.Width / Screen.DisplayScale), (int)MathF.Ceiling(_screenSize.Height / Screen.DisplayScale));

    private void DrawRange(DrawList list, ReadOnlySpan<DrawList.Draw> draws)
    {
        foreach (ref readonly var draw in draws)
        {
            if (draw.Mesh != DrawList.Draw.NoMesh)
            {
                DrawMesh(list.States[draw.State], list.Meshes[draw.Mesh], list.Matrices);
            }
            else if (Apply(list.States[draw.State], Matrix4x4.Identity, instanced: false))
            {
                _gl.BindVertexArray(_stream.VertexArray);
                DrawTriangles(draw.FirstIndex, draw.IndexCount, 1);
            }
        }
    }

    private void DrawMesh(in DrawState state, in DrawList.MeshDraw draw, ReadOnlySpan<Matrix4x4> matrices)
    {
        if (!draw.Mesh.IsDrawable || !Apply(state, matrices[draw.Matrix], instanced: draw.Instances > 0))
            return;

        BindMesh(draw.Mesh);
        if (draw.Instances > 0)
            BindInstances(matrices.Slice(draw.Matrix, draw.Instances));
        DrawTriangles(draw.FirstIndex, draw.IndexCount, Math.Max(1, draw.Instances));
        if (draw.Instances > 0)
            UnbindInstances();
    }

    private void DrawEffect(Material material, Mesh quad)
    {
        // An effect that only blends something over the picture is spared the copy.
        var picture = material.HasProperty(ShaderProperty.MainTexture) ? CopyTarget(ref _colorCopy, depth: false) : null;
        _viewProjection = Matrix4x4.Identity;
        if (!Apply(new DrawState(picture, material), Matrix4x4.Identity, instanced: false))
            return;

        SetPipeline(_pipeline with { DepthTest = DepthTest.Off, DepthWrite = false, Cull = CullSide.Off });
        BindMesh(quad);
        DrawTriangles(0, quad.Triangles.Length, 1);
    }

    private void DrawTriangles(int firstIndex, int count, int instances)
    {
        var offset = (void*)((long)firstIndex * sizeof(int));
        _gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, offset, (uint)instances);
        DrawCalls++;
    }

    private void BindTarget(RenderTexture? target)
    {
        _targetSize = target is null ? _screenSize : (target.Width, target.Height);
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, target is null ? 0 : FramebufferOf(target));
        _gl.Viewport(0, 0, (uint)_targetSize.Width, (uint)_targetSize.Height);
    }

    private void Clear(ClearMode mode, Color background)
    {
        // Clearing obeys the write masks and the scissor. Setting everything also undoes what others did to the context.
        SetPipeline(new Pipeline(BlendMode.Opaque, DepthTest.Always, DepthWrite: true, CullSide.Off, false, default, null), force: true);
        ForgetBoundTextures();
        _program = null;
        if (mode == ClearMode.None)
            return;

        _gl.ClearColor(background.R * background.A, background.G * background.A, background.B * background.A, background.A);
        var color = mode == ClearMode.Color ? ClearBufferMask.ColorBufferBit : 0;
        _gl.Clear(color | ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
    }
}
