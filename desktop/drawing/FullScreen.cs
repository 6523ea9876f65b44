using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Runs a shader for every pixel of the bound picture.</summary>
sealed class FullScreen(GL gl) : IDisposable
{
    // Core OpenGL draws nothing without a vertex layout, even an empty one.
    readonly uint _layout = gl.GenVertexArray();

    public void Draw()
    {
        gl.BindVertexArray(_layout);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    public void Dispose() => gl.DeleteVertexArray(_layout);
}
