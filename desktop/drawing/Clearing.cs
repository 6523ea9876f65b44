using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Removes from the bound framebuffer what a camera doesn't want to find there.</summary>
static class Clearing
{
    public static void Clear(GL gl, Camera camera, Vector4 background)
    {
        if (camera.Clear == ClearMode.Nothing) return;
        var what = ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit;
        // On the screen sea and sky cover every pixel anyway; portraits have neither.
        if (camera.Clear == ClearMode.Color || camera.Clear == ClearMode.Sky && camera.Target is not null)
            what |= ClearBufferMask.ColorBufferBit;
        gl.ClearColor(background.X * background.W, background.Y * background.W, background.Z * background.W, background.W);
        gl.Clear(what);
    }
}
