using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>The graphics card's copies of textures, renewed when they change and forgotten with them.</summary>
sealed class TextureStore(GL gl) : IDisposable
{
    sealed class Stored
    {
        public uint Handle;
        public int Version = -1;
    }

    readonly GpuCopies<Texture, Stored> _stored =
        new(() => new() { Handle = gl.GenTexture() }, stored => gl.DeleteTexture(stored.Handle));

    public uint Get(Texture texture)
    {
        var stored = _stored.Of(texture);
        if (stored.Version != texture.Version) Send(texture, stored);
        return stored.Handle;
    }

    unsafe void Send(Texture texture, Stored stored)
    {
        stored.Version = texture.Version;
        gl.BindTexture(TextureTarget.Texture2D, stored.Handle);
        fixed (byte* pixels = texture.Pixels)
            gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)texture.Width, (uint)texture.Height, 0,
                PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        // Icons are drawn smaller than they are; without smaller copies they would glitter.
        if (texture.Pixels is not null) gl.GenerateMipmap(TextureTarget.Texture2D);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter,
            (int)(texture.Pixels is null ? GLEnum.Linear : GLEnum.LinearMipmapLinear));
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        texture.ReleasePixels();
    }

    public void Dispose() => _stored.Dispose();
}
