using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>A framebuffer: colour and depth, made anew when its size changes.</summary>
sealed class PaintTarget(GL gl, InternalFormat format, int samples = 1, bool hasDepth = true, bool hasStencil = false)
    : IDisposable
{
    uint _frame, _color, _depth;

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>None where pixels have several samples: those are first copied to a plain target.</summary>
    public uint Color => _color;
    public uint Depth => _depth;
    public uint Frame => _frame;

    public void Resize(int width, int height)
    {
        if (Width == width && Height == height) return;
        Dispose();
        (Width, Height) = (width, height);
        _frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frame);
        if (format != 0) _color = Attach(FramebufferAttachment.ColorAttachment0, format);
        else
        {
            // Some drivers, as those of Macs, call a framebuffer incomplete if it reads from a colour that isn't there.
            gl.DrawBuffer(DrawBufferMode.None);
            gl.ReadBuffer(ReadBufferMode.None);
        }
        if (hasStencil) _depth = Attach(FramebufferAttachment.DepthStencilAttachment, InternalFormat.Depth24Stencil8);
        else if (hasDepth) _depth = Attach(FramebufferAttachment.DepthAttachment, InternalFormat.DepthComponent24);
        if (gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) != GLEnum.FramebufferComplete)
            throw new CardException($"The graphics card can't paint into {width} x {height} pixels of {format}");
    }

    public void Bind()
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frame);
        gl.Viewport(0, 0, (uint)Width, (uint)Height);
    }

    public void CopyTo(PaintTarget other, ClearBufferMask what)
    {
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _frame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, other._frame);
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, other.Width, other.Height, what, BlitFramebufferFilter.Nearest);
    }

    unsafe uint Attach(FramebufferAttachment place, InternalFormat kind)
    {
        if (samples > 1)
        {
            var buffer = gl.GenRenderbuffer();
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
            gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)samples, kind, (uint)Width, (uint)Height);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
            return buffer;
        }
        var isDepth = place != FramebufferAttachment.ColorAttachment0;
        var (parts, type) = kind switch
        {
            InternalFormat.Depth24Stencil8 => (PixelFormat.DepthStencil, PixelType.UnsignedInt248),
            InternalFormat.DepthComponent24 => (PixelFormat.DepthComponent, PixelType.UnsignedInt),
            _ => (PixelFormat.Rgba, PixelType.UnsignedByte),
        };
        var texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, kind, (uint)Width, (uint)Height, 0, parts, type, null);
        var filter = (int)(isDepth ? GLEnum.Nearest : GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, filter);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, filter);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, place, TextureTarget.Texture2D, texture, 0);
        return texture;
    }

    public void Dispose()
    {
        if (_frame == 0) return;
        gl.DeleteFramebuffer(_frame);
        foreach (var part in stackalloc[] { _color, _depth })
        {
            if (part == 0) continue;
            if (samples > 1) gl.DeleteRenderbuffer(part);
            else gl.DeleteTexture(part);
        }
        (_frame, _color, _depth, Width, Height) = (0, 0, 0, 0, 0);
    }
}
