using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The GL objects behind one texture or mesh. They belong to the device that made them.</summary>
internal sealed class GpuCopy(GraphicsDevice device)
{
    public GraphicsDevice Device { get; } = device;

    public uint Texture;
    public uint DepthTexture;
    public uint Framebuffer;
    public uint VertexArray;
    public uint VertexBuffer;
    public uint NormalBuffer;
    public uint IndexBuffer;

    /// <summary>Of a texture: its largest level is the picture at half its size.</summary>
    public bool IsHalved;

    /// <summary>Of a texture, in <see cref="Time.RealNow"/>.</summary>
    public double LastDrawn;

    /// <summary>Whatever was forgotten without being destroyed leaves the graphics card as well, only later.</summary>
    ~GpuCopy() => Device.DeleteLater(this);

    public void Retire()
    {
        GC.SuppressFinalize(this);
        Device.DeleteLater(this);
    }

    public void Delete(GL gl)
    {
        gl.DeleteFramebuffer(Framebuffer);
        gl.DeleteTextures([Texture, DepthTexture]);
        gl.DeleteVertexArray(VertexArray);
        gl.DeleteBuffers([VertexBuffer, NormalBuffer, IndexBuffer]);
    }
}
