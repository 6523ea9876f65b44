using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>The town as the sun sees it: what is farther from the sun than this says lies in shadow.</summary>
sealed class ShadowMap(Toolbox tools) : IDisposable
{
    const float SunDistance = 150;

    readonly PaintTarget _map = new(tools.Gl, 0);
    readonly Batches _batches = new(tools.Gl, tools.SlotColors);

    /// <summary>Paints it and notes in the scene's data how to read it.</summary>
    public void Paint(View view, ref SceneData data)
    {
        var gl = tools.Gl;
        if (_map.Width == 0) Make();
        var toMap = MatrixFor(view, new(data.SunDirection.X, data.SunDirection.Y, data.SunDirection.Z));
        _batches.CollectShadows(view, new(toMap), new(0, 100));
        data.ToClip = data.ToShadow = toMap;
        tools.Scene.Send(data);

        _map.Bind();
        gl.Enable(EnableCap.DepthTest);
        gl.Clear(ClearBufferMask.DepthBufferBit);
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(1.5f, 2);
        tools.Materials.PaintOpaque(_batches, tools.Shaders.Get("shadow"));
        gl.Disable(EnableCap.PolygonOffsetFill);
        data.SunDirection.W = 1;
        tools.Materials.SharedTextures["shadowMap"] = _map.Depth;
    }

    void Make()
    {
        var gl = tools.Gl;
        _map.Resize(tools.Level.Shadows, tools.Level.Shadows);
        gl.BindTexture(TextureTarget.Texture2D, _map.Depth);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
    }

    /// <summary>
    /// A box around what the player looks at. It moves in steps of whole pixels: shadows would crawl otherwise.
    /// </summary>
    Matrix4x4 MatrixFor(View view, Vector3 sun)
    {
        var reach = MathF.Ceiling(
            Math.Clamp(Vector3.Distance(view.Eye, view.Focus) * 0.9f, 20, Math.Min(90, Shadows.Distance)) / 5) * 5;
        var turn = Matrix4x4.CreateLookAtLeftHanded(sun * SunDistance, Vector3.Zero, Vector3.UnitY);
        var middle = Vector3.Transform(view.Focus, turn);
        var pixel = reach * 2 / tools.Level.Shadows;
        turn.M41 -= MathF.Round(middle.X / pixel) * pixel;
        turn.M42 -= MathF.Round(middle.Y / pixel) * pixel;
        turn.M43 += SunDistance - middle.Z;
        return turn * new Matrix4x4 { M11 = 1 / reach, M22 = 1 / reach, M33 = 1 / SunDistance, M43 = -1, M44 = 1 };
    }

    public void Dispose()
    {
        _map.Dispose();
        _batches.Dispose();
    }
}
