using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Calls that always go together.</summary>
static class GlSteps
{
    /// <summary>Painting goes to the whole window from now on.</summary>
    public static void BindWindow(this GL gl)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Viewport(0, 0, (uint)Screen.Size.X, (uint)Screen.Size.Y);
    }

    /// <summary>For colours that have their alpha multiplied in.</summary>
    public static void BlendOver(this GL gl)
    {
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
    }
}
