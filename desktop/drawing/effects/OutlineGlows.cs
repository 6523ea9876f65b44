using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Turns a mask of silhouettes into a soft glow around them.</summary>
sealed class OutlineGlows(Toolbox tools, EmptyVertexArray screen) : IDisposable
{
    readonly PaintTarget[] _blurred =
        [new(tools.Gl, InternalFormat.Rgba8, hasDepth: false), new(tools.Gl, InternalFormat.Rgba8, hasDepth: false)];

    public void Paint(PaintTarget mask, OutlineGlow glow)
    {
        var image = mask;
        var blur = tools.Shaders.Get("screen", "glowblur");
        for (var i = 0; i < glow.Iterations; i++)
        {
            var next = _blurred[i % 2];
            next.Resize(mask.Width, mask.Height);
            next.Bind();
            blur.Use();
            blur.SetTexture("image", image.Color);
            // Half a pixel more, so that each look-up averages four.
            blur.Set("offset", new Vector2(glow.FirstSpread + i * glow.SpreadStep + 0.5f) / Screen.Size);
            blur.Set("intensity", glow.Intensity);
            screen.Draw();
            image = next;
        }

        var gl = tools.Gl;
        gl.BindWindow();
        gl.BlendOver();
        var cut = tools.Shaders.Get("screen", "glowcut");
        cut.Use();
        cut.SetTexture("image", image.Color);
        cut.SetTexture("mask", mask.Color);
        screen.Draw();
        gl.Disable(EnableCap.Blend);
    }

    public void Dispose()
    {
        foreach (var target in _blurred) target.Dispose();
    }
}
