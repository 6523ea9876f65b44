/*
 * Get returns the texture of a picture, making it on first use and sending the pixels again
 * whenever the picture's version differs from the one last sent. Both collections refer to
 * pictures weakly, so that the store keeps none of them alive.
 */
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>The graphics card's copies of pictures, renewed when they change and forgotten with them.</summary>
sealed class PictureStore(GL gl) : IDisposable
{
    sealed class Stored
    {
        public uint Texture;
        /// <summary>
        /// Differs from a version counted from 0, so that a new texture is filled at the first Get.
        /// </summary>
        public int Version = -1;
    }

    readonly ConditionalWeakTable<Picture, Stored> _stored = [];
    /// <summary>
    /// The garbage collector doesn't free textures. This list still knows their numbers once the
    /// pictures are gone.
    /// </summary>
    readonly List<(WeakReference<Picture> Picture, uint Texture)> _all = [];

    public uint Get(Picture picture)
    {
        if (!_stored.TryGetValue(picture, out var stored))
        {
            RemoveForgotten();
            _stored.Add(picture, stored = new() { Texture = gl.GenTexture() });
            _all.Add((new(picture), stored.Texture));
        }
        if (stored.Version != picture.Version) Send(picture, stored);
        return stored.Texture;
    }

    unsafe void Send(Picture picture, Stored stored)
    {
        stored.Version = picture.Version;
        gl.BindTexture(TextureTarget.Texture2D, stored.Texture);
        // Without pixels the pointer is null, and OpenGL reserves the room without filling it.
        fixed (byte* pixels = picture.Pixels)
            gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)picture.Width, (uint)picture.Height, 0,
                PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        // Icons are drawn smaller than they are; without smaller copies they would glitter.
        if (picture.Pixels is not null) gl.GenerateMipmap(TextureTarget.Texture2D);
        // A filter that reads smaller copies needs them to exist; without pixels none were made.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter,
            (int)(picture.Pixels is null ? GLEnum.Linear : GLEnum.LinearMipmapLinear));
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
    }

    /// <summary>
    /// Called when a new picture arrives, so textures of collected pictures may linger until then.
    /// It goes backwards because removal shifts the later entries.
    /// </summary>
    void RemoveForgotten()
    {
        for (var i = _all.Count - 1; i >= 0; i--)
        {
            if (_all[i].Picture.TryGetTarget(out _)) continue;
            gl.DeleteTexture(_all[i].Texture);
            _all.RemoveAt(i);
        }
    }

    public void Dispose()
    {
        foreach (var (_, texture) in _all) gl.DeleteTexture(texture);
        _all.Clear();
    }
}
