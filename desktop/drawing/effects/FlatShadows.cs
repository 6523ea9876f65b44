using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Lays the town's coarsest meshes flat on decks and water as its shadow: cheap, and nothing seems to hover.</summary>
sealed class FlatShadows(Toolbox tools) : IDisposable
{
    /// <summary>For all shadows together. A tiny form begins with its largest faces: in a big town those must do.</summary>
    const int Triangles = 4000, LeastTrianglesEach = 28;

    /// <summary>Always the tiny form, and nothing small: goods and limbs are too many, and figures have a blob shadow.</summary>
    static readonly LevelOfDetail Detail = new(0, 0, TinyBelow: float.MaxValue, SkippedBelow: 32, SmallestPart: 1.8f);

    readonly Batches _batches = new(tools.Gl, tools.SlotColors);

    public void Paint(View view, LightPreset light)
    {
        var gl = tools.Gl;
        _batches.CollectShadows(view, view.Frustum, Detail);
        var shadow = tools.Shaders.Get("flatshadow");
        shadow.Use();
        shadow.Set("darkness", DarknessIn(light));
        gl.BlendOver();
        // Marked pixels aren't darkened again: roof, wall and floor throw one shadow.
        gl.Enable(EnableCap.StencilTest);
        gl.StencilFunc(StencilFunction.Equal, 0, 0xFF);
        gl.StencilOp(StencilOp.Keep, StencilOp.Keep, StencilOp.Incr);
        gl.DepthMask(false);
        // What reaches through a floor is cut there. Pixels that the shader drops would cost more.
        gl.Enable(EnableCap.ClipDistance0);
        var trianglesEach = Math.Max(LeastTrianglesEach, Triangles / Math.Max(1, _batches.Instances.Count));
        tools.Materials.PaintOpaque(_batches, shadow, trianglesEach * 3);
        gl.Disable(EnableCap.ClipDistance0);
        gl.DepthMask(true);
        gl.Disable(EnableCap.StencilTest);
        gl.Disable(EnableCap.Blend);
    }

    /// <summary>The part of the water's light that comes straight from the sun or moon.</summary>
    static float DarknessIn(LightPreset light)
    {
        var direct = light.Sun.Y * 0.28f * Math.Max(light.SunDirection.Y, 0.25f);
        // Seen against a low sun, water shows the sky and hardly any shadow.
        return 0.65f * direct / (direct + light.AmbientAbove.Y * 0.55f) * Math.Clamp(light.SunDirection.Y * 1.6f, 0.3f, 1);
    }

    public void Dispose() => _batches.Dispose();
}
