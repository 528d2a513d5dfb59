using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Copies pictures into render textures with the next GL calls, so that who asks for it needs to make none.</summary>
public sealed partial class GraphicsDevice
{
    private readonly Dictionary<RenderTexture, Texture> _waitingCopies = [];
    private uint _copySource;

    /// <summary>The picture keeps its proportions; what it leaves of the target becomes black.</summary>
    internal void CopyLater(Texture picture, RenderTexture target) => _waitingCopies[target] = picture;

    private void MakeWaitingCopies()
    {
        foreach (var (target, picture) in _waitingCopies)
        {
            if (target.Exists() && picture.Exists())
                Copy(picture, target);
        }

        _waitingCopies.Clear();
    }

    private void Copy(Texture picture, RenderTexture target)
    {
        BindTarget(target);
        Clear(ClearMode.Color, Color.Black);
        BindTexture(picture);
        if (_copySource == 0)
            _copySource = _gl.GenFramebuffer();
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _copySource);
        AttachToCopySource(picture.Copy!.Texture);

        var (width, height) = picture.CopySize;
        var shown = picture.Size * MathF.Min(target.Size.X / picture.Size.X, target.Size.Y / picture.Size.Y);
        var margin = Vector2.Round((target.Size - shown) / 2);
        var (left, bottom) = ((int)margin.X, (int)margin.Y);
        _gl.BlitFramebuffer(
            0, 0, width, height, left, bottom, target.Width - left, target.Height - bottom,
            ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);

        // A texture that stayed attached could never be freed.
        AttachToCopySource(0);
    }

    /// <summary>Fills the window with a picture, which goes back to the pool.</summary>
    private void Enlarge(RenderTexture picture)
    {
        BindTarget(null);
        SetPipeline(_pipeline with { Scissor = null });
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, FramebufferOf(picture));
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        _gl.BlitFramebuffer(
            0, 0, picture.Width, picture.Height, 0, 0, _screenSize.Width, _screenSize.Height,
            ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        RenderTexture.Return(picture);
    }

    private void AttachToCopySource(uint texture) =>
        _gl.FramebufferTexture2D(FramebufferTarget.ReadFramebuffer, FramebufferAttachment.ColorAttachment0, Flat, texture, 0);
}
