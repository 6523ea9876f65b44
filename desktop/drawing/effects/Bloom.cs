using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>The soft light around lamps and the sun's glitter.</summary>
sealed class Bloom(Toolbox tools, EmptyVertexArray screen) : IDisposable
{
    const int Smaller = 4;

    readonly PaintTarget _a = new(tools.Gl, InternalFormat.Rgba16f, hasDepth: false);
    readonly PaintTarget _b = new(tools.Gl, InternalFormat.Rgba16f, hasDepth: false);

    public uint Paint(PaintTarget world)
    {
        _a.Resize(world.Width / Smaller + 1, world.Height / Smaller + 1);
        _b.Resize(_a.Width, _a.Height);
        Pass("bloom", world.Color, _a, default);
        for (var wide = 1; wide <= 2; wide++)
        {
            Pass("blur", _a.Color, _b, new(wide / (float)_a.Width, 0));
            Pass("blur", _b.Color, _a, new(0, wide / (float)_a.Height));
        }
        return _a.Color;
    }

    void Pass(string fragment, uint from, PaintTarget to, Vector2 direction)
    {
        var program = tools.Shaders.Get("screen", fragment);
        program.Use();
        program.SetTexture("image", from);
        program.Set("direction", direction);
        to.Bind();
        screen.Draw();
    }

    public void Dispose()
    {
        _a.Dispose();
        _b.Dispose();
    }
}
